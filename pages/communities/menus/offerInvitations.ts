import type { Shell } from '#shell/kernel/shell.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { getCommunityAccess, hasCommunityPermission } from '../rules/communityPermissions.ts';
import { inviteDialog } from './menuServices.ts';

/** Opens the invitations into a community, for whoever may invite others. */
export function offerInvitations(
  { use, dialogs, userId }: Shell,
  community: WorkspaceCommunity,
  access = getCommunityAccess(userId, community),
): (() => void) | undefined {
  const dialog = hasCommunityPermission(access, 'createInvites') ? use(inviteDialog) : null;
  return dialog ? () => void dialogs.open(dialog, { community }) : undefined;
}
