import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { managementPanel } from '../menus/menuServices.ts';
import { communityPanel } from '../panels/communityPanel.ts';
import { managementSections } from './managementSection.ts';

export const feature: Feature = {
  name: 'community management',
  provides: [provide(managementPanel, communityPanel)],
  adds: [
    add(managementSections, 10, {
      id: 'overview',
      group: 'general',
      icon: 'home',
      title: locale => createTranslator('common', locale)('communityAdmin.overview'),
      load: async () => (await import('./overview/CommunityOverviewPanel.tsx')).CommunityOverviewPanel,
    }),
  ],
};
