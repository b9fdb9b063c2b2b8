import { NamedField } from '../fields/ChoiceField.tsx';
import { WrittenField } from '../fields/WrittenField.tsx';
import { ItemList } from '../ItemList.tsx';
import type { DetailedVariant } from '../productDetails.ts';
import { productText } from '../productText.ts';
import { DetailPart } from './DetailPart.tsx';
import type { PartProps } from './partProps.ts';

/** Which combinations can really be had. */
export function VariantsPart({ details, choices, onChange }: PartProps) {
  const { t } = productText.useTexts();
  const { variants, options, defaultVariantId } = details;
  const make = (): DetailedVariant => ({
    id: crypto.randomUUID(),
    title: '',
    optionValueIds: [],
    mediaIds: [],
    offerId: null,
  });
  return (
    <DetailPart title={t('variant.title')} count={variants.length}>
      {variants.length > 1 && (
        <NamedField
          label={t('variant.first')}
          none={t('choice.product')}
          options={choices.variants}
          value={defaultVariantId}
          onChange={defaultVariantId => onChange({ defaultVariantId })}
        />
      )}
      <ItemList
        items={variants}
        onChange={variants => onChange({ variants })}
        titleOf={({ title }) => title || t('variant.new')}
        add={{ label: t('variant.add'), make }}
      >
        {({ title, optionValueIds }, change) => (
          <div className="business-fields">
            <WrittenField
              required
              label={t('variant.name')}
              value={title}
              longest={240}
              onChange={title => change({ title })}
            />
            {options.map(({ id, name, values }) => {
              const ids = values.map(({ id }) => id);
              const others = optionValueIds.filter(one => !ids.includes(one));
              return (
                <NamedField
                  key={id}
                  label={name || t('option.new')}
                  none={t('choice.none')}
                  options={values.map(({ id, label }) => ({ value: id, label }))}
                  value={optionValueIds.find(one => ids.includes(one)) ?? null}
                  onChange={next => change({ optionValueIds: next ? [...others, next] : others })}
                />
              );
            })}
          </div>
        )}
      </ItemList>
    </DetailPart>
  );
}
