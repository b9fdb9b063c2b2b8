import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { ownerSections } from '../owner/ownerSections.ts';
import { productEditors } from '../products/productRoles.ts';

export const feature: Feature = {
  name: 'categories',
  adds: [
    add(ownerSections, 22, {
      key: 'categories',
      icon: 'list',
      roles: productEditors,
      label: locale => createTranslator('categories', locale)('title'),
      load: async () => (await import('./CategoriesHost.tsx')).CategoriesHost,
    }),
  ],
};
