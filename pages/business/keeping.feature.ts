import { savedKinds } from '#chat/saved/savedKinds.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { view } from '#shell/navigation/view.ts';
import { productActions } from './product/productPlaces.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    savedProducts: object;
  }
}

export const feature: Feature = {
  name: 'keeping',
  shows: [
    view('savedProducts', {
      route: ['/feed/bookmarks/products'],
      within: 'bookmarks',
      load: async () => (await import('./library/SavedProductsScreen.tsx')).SavedProductsScreen,
    }),
  ],
  adds: [
    add(savedKinds, 20, {
      view: 'savedProducts',
      label: locale => createTranslator('business', locale)('sections.products'),
    }),
    add(productActions, 10, {
      name: 'save',
      load: async () => (await import('./library/SaveProductAction.tsx')).SaveProductAction,
    }),
    add(productActions, 30, {
      name: 'priceAlert',
      load: async () => (await import('./alerts/PriceAlertToggle.tsx')).PriceAlertToggle,
    }),
    add(productActions, 90, {
      name: 'report',
      load: async () => (await import('./reporting/ProductReportButton.tsx')).ProductReportButton,
    }),
  ],
};
