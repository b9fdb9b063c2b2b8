import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { joinCommunityDialog, leaveCommunityDialog } from '../menus/menuServices.ts';
import { followLosses } from './followLosses.ts';

export const feature: Feature = {
  name: 'membership',
  start: followLosses,
  provides: [
    provide(joinCommunityDialog, async () => (await import('./JoinDialog.tsx')).JoinDialog),
    provide(leaveCommunityDialog, async () => (await import('./dialogs/LeaveDialog.tsx')).LeaveDialog),
  ],
};
