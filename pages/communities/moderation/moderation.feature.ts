import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { managementSections } from '../management/managementSection.ts';
import { moderationDialog, timedOutMembers } from '../menus/menuServices.ts';
import { knownTimeouts } from './knownTimeouts.ts';

export const feature: Feature = {
  name: 'moderation',
  provides: [
    provide(moderationDialog, async () => (await import('./MemberModerationHost.tsx')).MemberModerationHost),
    provide(timedOutMembers, knownTimeouts),
  ],
  keeps: [knownTimeouts],
  adds: [
    add(managementSections, 10, {
      id: 'moderation',
      group: 'safety',
      icon: 'flag',
      title: locale => createTranslator('common', locale)('communityAdmin.moderation'),
      permission: ['moderateMessages', 'manageMembers'],
      load: async () => (await import('./CommunityModerationCenter.tsx')).CommunityModerationCenter,
    }),
  ],
};
