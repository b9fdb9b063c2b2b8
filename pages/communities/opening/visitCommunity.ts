import type { Shell } from '#shell/kernel/shell.ts';
import { joinCommunityDialog } from '../menus/menuServices.ts';
import { resolveCommunityLanding } from '../rules/communityLanding.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { findCommunity } from './findCommunity.ts';
import { selectCommunity } from './openCommunity.ts';

/** Where nobody may look around, people see at least what the community says about itself. */
export const visitCommunity = (shell: Shell, communityId: string): Promise<boolean> =>
  shell.navigation.prepare(async way => {
    const { community } = await findCommunity(shell, communityId);
    if (!way.isCurrent()) return;
    const joining = shell.use(joinCommunityDialog);
    if (community && getCommunityAccess(shell.userId, community).canViewPublicContent) {
      way.open(resolveCommunityLanding(community).view, () => selectCommunity(shell, community));
    } else if (joining) void shell.dialogs.open(joining, { communityId });
  });
