import type { Shell } from '#shell/kernel/shell.ts';
import { offerInvitations } from '../menus/offerInvitations.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { countMembers } from './countMembers.ts';

/** Opens the invitations into a community, for whoever is alone there and may invite others. */
export const firstInvitation = (shell: Shell, community: WorkspaceCommunity): (() => void) | undefined =>
  countMembers(community) === 1 ? offerInvitations(shell, community) : undefined;
