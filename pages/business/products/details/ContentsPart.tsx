import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { NamedField } from '../fields/EditorSelectField.tsx';
import { EditorTextField } from '../fields/EditorTextField.tsx';
import { MeasureField } from '../fields/MeasureField.tsx';
import { productText } from '../productText.ts';
import type { ItemOf } from '../structuredProductDetails.ts';
import type { PartProps } from './partProps.ts';
import { SectionPart } from './SectionPart.tsx';
import { VariantsField } from './VariantsField.tsx';

/** What lies in the box, or comes with a service. */
export function ContentsPart({ choices, ...part }: PartProps<'packageContents'>) {
  const { t } = productText.useTexts();
  const make = (): ItemOf<'packageContents'> => ({
    id: crypto.randomUUID(),
    name: '',
    quantity: null,
    unit: null,
    description: '',
    included: true,
    mediaId: null,
    variantIds: [],
  });
  return (
    <SectionPart
      {...part}
      part="packageContents"
      title={t('content.title')}
      titleOf={({ name }) => name || t('content.new')}
      add={{ label: t('content.add'), make }}
    >
      {({ name, quantity, unit, description, included, mediaId, variantIds }, change) => (
        <>
          <div className="business-fields">
            <EditorTextField
              required
              label={t('content.name')}
              value={name}
              longest={240}
              onChange={name => change({ name })}
            />
            <MeasureField label={t('content.quantity')} value={quantity} onChange={quantity => change({ quantity })} />
            <EditorTextField
              label={t('content.unit')}
              value={unit}
              longest={240}
              onChange={next => change({ unit: next || null })}
            />
            {choices.media.length > 0 && (
              <NamedField
                label={t('media.one')}
                none={t('choice.none')}
                options={choices.media}
                value={mediaId}
                onChange={mediaId => change({ mediaId })}
              />
            )}
          </div>
          <EditorTextField
            lines
            label={t('item.description')}
            value={description}
            longest={20_000}
            onChange={description => change({ description })}
          />
          <Checkbox checked={included} label={t('content.included')} onChange={included => change({ included })} />
          <VariantsField choices={choices} value={variantIds} onChange={change} />
        </>
      )}
    </SectionPart>
  );
}
