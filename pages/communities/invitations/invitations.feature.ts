/*
 * Registers what invitations offer to the rest of the app: two dialogs, the lookup behind
 * `readInvitation` and a section of community management. Each implementation sits behind a
 * dynamic import inside a callback, so registering the feature doesn't load it.
 */
import { readInvitation } from '#chat/links/readInvitation.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { managementSections } from '../management/managementSection.ts';
import { inviteDialog, joinWithInviteDialog } from '../menus/menuServices.ts';

export const feature: Feature = {
  name: 'invitations',
  provides: [
    provide(inviteDialog, async () => (await import('./dialogs/InvitePeopleModal.tsx')).InvitePeopleModal),
    provide(joinWithInviteDialog, async () => (await import('./dialogs/JoinWithInviteModal.tsx')).JoinWithInviteModal),
    provide(readInvitation, async code => (await import('./readInvitedPlace.ts')).readInvitedPlace(code)),
  ],
  adds: [
    add(managementSections, 40, {
      id: 'invites',
      group: 'general',
      icon: 'link',
      permission: 'createInvites',
      // Takes the locale as an argument, so the title isn't fixed to one language when this object
      // is built.
      title: locale => createTranslator('common', locale)('communityAdmin.invites'),
      load: async () => (await import('./dialogs/CommunityInvitesSection.tsx')).CommunityInvitesSection,
    }),
  ],
};
