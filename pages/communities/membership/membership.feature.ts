import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { joinCommunityDialog, leaveCommunityDialog } from '../menus/menuServices.ts';
import { followLosses } from './followLosses.ts';

export const feature: Feature = {
  name: 'membership',
  start: followLosses,
  provides: [
    provide(joinCommunityDialog, async () => (await import('./CommunityJoinModal.tsx')).CommunityJoinModal),
    provide(
      leaveCommunityDialog,
      async () => (await import('./dialogs/CommunityLeaveDialog.tsx')).CommunityLeaveDialog,
    ),
  ],
};
