import { Button } from '#ui/controls/Button.tsx';
import { EditorTextField } from '../fields/EditorTextField.tsx';
import { ItemList } from '../ItemList.tsx';
import { productText } from '../productText.ts';
import type { ProductOption } from '../structuredProductDetails.ts';
import { DetailPart } from './DetailPart.tsx';
import { countMissingVariants, fillVariants } from './fillVariants.ts';
import { makeValue, OptionValues } from './OptionValues.tsx';
import type { PartProps } from './partProps.ts';

/** What a buyer chooses: a colour, a size. */
export function OptionsPart({
  details,
  onChange,
  faultIn,
}: PartProps<'options' | 'variants' | 'offers' | 'defaultVariantId'>) {
  const { t } = productText.useTexts();
  const { options } = details;
  const missing = countMissingVariants(details);
  const make = (): ProductOption => ({ id: crypto.randomUUID(), name: '', position: 0, values: [makeValue()] });
  return (
    <DetailPart title={t('option.title')} count={options.length} hint={t('option.hint')}>
      <ItemList
        items={options}
        onChange={options => onChange({ options })}
        titleOf={({ name }) => name || t('option.new')}
        add={{ label: t('option.add'), make }}
        faulty={faultIn('options')}
      >
        {({ name, values }, change) => (
          <>
            <EditorTextField
              required
              label={t('option.name')}
              value={name}
              longest={240}
              onChange={name => change({ name })}
            />
            <OptionValues values={values} onChange={values => change({ values })} />
          </>
        )}
      </ItemList>
      {missing > 0 && (
        <Button icon="sparkle" size="s" onClick={() => onChange(fillVariants(details))}>
          {t('variant.fill', { count: missing })}
        </Button>
      )}
    </DetailPart>
  );
}
