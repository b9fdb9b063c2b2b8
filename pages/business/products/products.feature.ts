import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { ownerSections } from '../owner/ownerSections.ts';
import { productEditors } from './productRoles.ts';

export const feature: Feature = {
  name: 'ownProducts',
  adds: [
    add(ownerSections, 20, {
      key: 'products',
      icon: 'package',
      editors: productEditors,
      label: locale => createTranslator('business', locale)('sections.products'),
      load: async () => (await import('./ProductsTab.tsx')).ProductsTab,
    }),
  ],
};
