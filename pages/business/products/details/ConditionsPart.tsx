import { CountryField } from '../fields/CountryField.tsx';
import { EditorSelectField } from '../fields/EditorSelectField.tsx';
import { EditorTextField } from '../fields/EditorTextField.tsx';
import { LinkField } from '../fields/LinkField.tsx';
import { productText } from '../productText.ts';
import { conditionKinds, type ItemOf } from '../structuredProductDetails.ts';
import type { PartProps } from './partProps.ts';
import { SectionPart } from './SectionPart.tsx';
import { SourceField } from './SourceField.tsx';
import { VariantsField } from './VariantsField.tsx';

/** What the seller promises, and what they ask for. */
export function ConditionsPart({ choices, ...part }: PartProps<'conditions'>) {
  const { t } = productText.useTexts();
  const make = (): ItemOf<'conditions'> => ({
    id: crypto.randomUUID(),
    kind: 'other',
    title: '',
    text: '',
    publicUrl: null,
    observationId: null,
    variantIds: [],
    countryCode: null,
  });
  return (
    <SectionPart
      {...part}
      part="conditions"
      title={t('condition.title')}
      titleOf={({ title }) => title || t('condition.new')}
      add={{ label: t('condition.add'), make }}
    >
      {({ kind, title, text, publicUrl, observationId, variantIds, countryCode }, change) => (
        <>
          <div className="business-fields">
            <EditorSelectField
              label={t('condition.kind')}
              options={conditionKinds.map(value => ({ value, label: t(`condition.${value}`) }))}
              value={kind}
              onChange={kind => change({ kind })}
            />
            <EditorTextField
              required
              label={t('item.title')}
              value={title}
              longest={240}
              onChange={title => change({ title })}
            />
          </div>
          <EditorTextField
            lines
            label={t('condition.text')}
            value={text}
            longest={20_000}
            onChange={text => change({ text })}
          />
          <div className="business-fields">
            <LinkField label={t('condition.link')} value={publicUrl} onChange={publicUrl => change({ publicUrl })} />
            <CountryField value={countryCode} onChange={countryCode => change({ countryCode })} />
            <SourceField
              choices={choices}
              value={observationId}
              onChange={observationId => change({ observationId })}
            />
          </div>
          <VariantsField choices={choices} value={variantIds} onChange={change} />
        </>
      )}
    </SectionPart>
  );
}
