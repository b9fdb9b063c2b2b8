import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { managementSections } from '../management/managementSection.ts';

export const feature: Feature = {
  name: 'community insights',
  adds: [
    add(managementSections, 15, {
      id: 'insights',
      group: 'general',
      icon: 'chartBar',
      title: locale => createTranslator('community', locale)('insights.title'),
      permission: 'manageCommunity',
      load: async () => (await import('./CommunityInsightsPanel.tsx')).CommunityInsightsPanel,
    }),
  ],
};
