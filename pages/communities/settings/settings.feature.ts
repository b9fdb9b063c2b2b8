import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { managementSections } from '../management/managementSection.ts';

export const feature: Feature = {
  name: 'communitySettings',
  adds: [
    add(managementSections, 30, {
      id: 'community-settings',
      group: 'general',
      icon: 'settings',
      title: locale => createTranslator('common', locale)('communityAdmin.settings'),
      load: async () => (await import('./SettingsSection.tsx')).SettingsSection,
    }),
  ],
};
