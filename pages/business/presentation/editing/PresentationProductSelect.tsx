import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import type { CatalogueItem } from '../../catalogue/catalogueService.ts';
import { showcaseText } from './showcaseText.ts';

interface ProductChoiceProps {
  value: string;
  products: readonly CatalogueItem[];
  /** What stands elsewhere already. */
  taken: readonly string[];
  label?: string;
  onChange: (productId: string) => void;
}

/** Which product it is. One that others can't see any more stays chosen until somebody takes another. */
export function PresentationProductSelect({ value, products, taken, label, onChange }: ProductChoiceProps) {
  const { t } = showcaseText.useTexts();
  const isGone = products.every(({ productId }) => productId !== value);
  const options = products
    .filter(({ productId }) => productId === value || !taken.includes(productId))
    .map(({ productId, name }) => ({ value: productId, label: name }));
  return (
    <Field label={label ?? t('product')} error={isGone ? t('product.gone') : undefined}>
      <Select
        value={value}
        options={isGone ? [{ value, label: t('product.missing') }, ...options] : options}
        onChange={onChange}
      />
    </Field>
  );
}
