import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { ownerSections } from '../owner/ownerSections.ts';
import { productEditors } from '../products/productRoles.ts';

export const feature: Feature = {
  name: 'presentation',
  adds: [
    add(ownerSections, 23, {
      key: 'presentation',
      icon: 'sparkle',
      roles: productEditors,
      label: locale => createTranslator('businessOwner', locale)('sections.presentation'),
      load: async () => (await import('./PresentationEditor.tsx')).PresentationEditor,
    }),
  ],
};
