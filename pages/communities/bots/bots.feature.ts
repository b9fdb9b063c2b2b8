import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { managementSections } from '../management/managementSection.ts';
import { areBotsOffered } from './botPlaceholderService.ts';

const bots = add(managementSections, 25, {
  id: 'bots',
  group: 'integrations',
  icon: 'user',
  title: locale => createTranslator('community', locale)('bots.title'),
  description: locale => createTranslator('community', locale)('bots.scope'),
  permission: 'manageCommunity',
  load: async () => (await import('./CommunityBotsPanel.tsx')).CommunityBotsPanel,
});

export const feature: Feature = { name: 'bots', adds: areBotsOffered ? [bots] : [] };
