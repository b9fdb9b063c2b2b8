import { Button } from '#ui/controls/Button.tsx';
import { WrittenField } from '../fields/WrittenField.tsx';
import { ItemList } from '../ItemList.tsx';
import type { ProductOption } from '../productDetails.ts';
import { productText } from '../productText.ts';
import { DetailPart } from './DetailPart.tsx';
import { countMissingVariants, fillVariants } from './fillVariants.ts';
import type { PartProps } from './partProps.ts';

const newValue = (): ProductOption['values'][number] => ({
  id: crypto.randomUUID(),
  label: '',
  position: 0,
  swatchHex: null,
});

/** What a buyer chooses: a colour, a size. */
export function OptionsPart({ details, onChange, faultIn }: PartProps) {
  const { t } = productText.useTexts();
  const { options } = details;
  const missing = countMissingVariants(details);
  const make = (): ProductOption => ({ id: crypto.randomUUID(), name: '', position: 0, values: [newValue()] });
  return (
    <DetailPart title={t('option.title')} count={options.length}>
      <ItemList
        items={options}
        onChange={options => onChange({ options })}
        titleOf={({ name }) => name || t('option.new')}
        add={{ label: t('option.add'), make }}
        faulty={faultIn('options')}
      >
        {({ name, values }, change) => (
          <>
            <WrittenField
              required
              label={t('option.name')}
              value={name}
              longest={240}
              onChange={name => change({ name })}
            />
            <ItemList
              items={values}
              onChange={values => change({ values })}
              titleOf={({ label }, index) => label || t('option.numbered', { number: index + 1 })}
              add={{ label: t('option.addValue'), make: newValue }}
            >
              {({ label, swatchHex }, change) => (
                <div className="business-fields">
                  <WrittenField
                    required
                    label={t('option.value')}
                    value={label}
                    longest={240}
                    onChange={label => change({ label })}
                  />
                  <WrittenField
                    label={t('option.swatch')}
                    value={swatchHex}
                    placeholder="#e9733a"
                    onChange={next => change({ swatchHex: next.trim() || null })}
                    error={swatchHex && !/^#[\da-f]{6}$/i.test(swatchHex) ? t('fault.colour') : undefined}
                    end={<i className="business-swatch" style={{ background: swatchHex ?? 'none' }} />}
                  />
                </div>
              )}
            </ItemList>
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
