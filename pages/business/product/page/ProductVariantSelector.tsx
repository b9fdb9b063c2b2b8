import { use } from 'react';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import type { PublishedProduct } from '../publishedProduct.ts';
import { type Choosable, type OptionChoice, resolveVariantSelection } from '../variantSelection.ts';
import './ProductVariantSelector.css';

interface VariantChoiceProps {
  choosable: Choosable;
  offers: PublishedProduct['offers'];
  choice: OptionChoice;
  onChoose(choice: OptionChoice): void;
}

/** Each option with its values. What can't be had stays open to a choice, as another option may make it possible. */
export function ProductVariantSelector({ choosable, offers, choice, onChoose }: VariantChoiceProps) {
  const { t, locale } = useTranslation('products');

  function describe(next: OptionChoice): string | undefined {
    const found = resolveVariantSelection(choosable, next);
    if (found.state === 'unavailable') return t('choice.unavailable');
    if (found.state !== 'ready') return undefined;
    const own = offers.filter(({ variantId }) => variantId === found.variant?.id);
    const isGone = own.length > 0 && own.every(({ availability }) => availability === 'out_of_stock');
    return isGone ? t('availability.out_of_stock') : undefined;
  }
  return choosable.options.map(({ id, name, values }) => {
    const colors = new Map(values.map(value => [value.id, value.swatchHex]));
    const title = name || t('choice.version');
    const chosen = values.find(value => value.id === choice[id]);
    return (
      <section key={id} className="business-variant-choice">
        <h3 aria-level={3 - use(HeadingLift)}>{title}</h3>
        <ChoiceCards
          label={chosen ? joinLabel(title, chosen.label, locale) : title}
          value={choice[id] ?? null}
          onChange={value => onChoose({ ...choice, [id]: value })}
          options={values.map(value => ({
            value: value.id,
            label: value.label,
            hint: describe({ ...choice, [id]: value.id }),
          }))}
          picture={({ value }) => {
            const color = colors.get(value);
            return color && <i style={{ '--swatch': color }} />;
          }}
        />
      </section>
    );
  });
}
