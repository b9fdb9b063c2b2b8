import { createLocaleResourceStore } from '../catalogues/localeResourceStore.ts';
import { ownProducts } from './en/late/ownProducts.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/late/ownProducts.ts', '!./en/late/ownProducts.ts']);

export type OwnProductTexts = typeof ownProducts;

/** The texts for those who write the products of a business, which load with the screen. */
export const ownProductsResources = createLocaleResourceStore({
  english: { ownProducts },
  load: async locale => (await files[`./${locale}/late/ownProducts.ts`]?.()) ?? {},
});
