import type { ProductVariant, PublishedProduct } from './publishedProduct.ts';

/** The value that was chosen for each option. */
export type OptionChoice = Readonly<Record<string, string>>;

/** What can be chosen about a product. */
export type Choosable = Pick<PublishedProduct, 'options' | 'variants'>;

/** `variant` is null for a product that comes in one form only. */
export type VariantSelection =
  | { readonly state: 'ready'; readonly variant: ProductVariant | null }
  | { readonly state: 'incomplete' | 'unavailable' };

/** Variants without options are versions of the product: these are its one option then, which has no name. */
export function toChoosable({ options, variants }: Choosable): Choosable {
  if (options.length || !variants.length) return { options: inOrder(options), variants };
  const values = variants.map(({ id, title: label }, position) => ({ id, label, position, swatchHex: null }));
  return {
    options: [{ id: 'version', name: '', position: 0, values }],
    variants: variants.map(variant => ({ ...variant, optionValueIds: [variant.id] })),
  };
}

const inOrder = (options: Choosable['options']): Choosable['options'] =>
  options
    .toSorted((one, other) => one.position - other.position)
    .map(option => ({ ...option, values: option.values.toSorted((one, other) => one.position - other.position) }));

export function resolveVariantSelection({ options, variants }: Choosable, choice: OptionChoice): VariantSelection {
  if (!options.length) return { state: 'ready', variant: null };
  const chosen = options.flatMap(({ id }) => choice[id] ?? []);
  if (chosen.length < options.length) return { state: 'incomplete' };
  const [variant, ...others] = variants.filter(
    ({ optionValueIds: values }) => values.length === chosen.length && values.every(value => chosen.includes(value)),
  );
  // Nobody could say which of several is meant.
  return variant && !others.length ? { state: 'ready', variant } : { state: 'unavailable' };
}

/** What somebody has chosen who sees this variant. */
export const choiceOf = ({ options, variants }: Choosable, variantId: string | null): OptionChoice => {
  const wanted = variants.find(({ id }) => id === variantId)?.optionValueIds ?? [];
  return Object.fromEntries(
    options.flatMap(({ id, values }) => values.filter(value => wanted.includes(value.id)).map(value => [id, value.id])),
  );
};
