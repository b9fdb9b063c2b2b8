import type { Shell } from '#shell/kernel/shell.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { communityDiscoveryService } from '../listing/communityDiscoveryService.ts';
import { joinCommunityDialog } from '../menus/menuServices.ts';
import { openCommunityLanding } from '../opening/openCommunity.ts';
import { ownJoinRequests } from '../requests/ownJoinRequests.ts';
import { resolveCommunityLanding } from '../rules/communityLanding.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { communityMembershipService } from './communityMembershipService.ts';
import { departures, isCommunityShown } from './followLosses.ts';

/**
 * Joins a public community and opens it where newcomers arrive. Where rules have to be accepted, people have to ask or may
 * not come back, a dialog says so. Answers whether the person is in.
 */
export async function joinCommunity(shell: Shell, communityId: string): Promise<boolean> {
  const start = shell.navigation.getSnapshot();
  const joined = await communityMembershipService.joinCommunity(communityId);
  if (shell.hasEnded) return false;
  if (joined.ok) return enterCommunity(shell, communityId, 'joined', start);
  const dialog = shell.use(joinCommunityDialog);
  const isExplained = dialog && (explained.includes(joined.error.code) || (await isByRequest(communityId)));
  if (shell.hasEnded) return false;
  if (isExplained) shell.dialogs.open(dialog, { communityId });
  else pushFailure(joined.error);
  return false;
}

/** The dialog says what has to be done first, or why nothing can be. */
const explained: readonly string[] = ['RULES_ACCEPTANCE_REQUIRED', 'REQUEST_REQUIRED', 'JOIN_BANNED'];

/** Not every backend has a word of its own for whoever has to ask. */
async function isByRequest(communityId: string): Promise<boolean> {
  const entrance = await communityMembershipService.readEntrance(communityId);
  return entrance.ok && entrance.data.isByRequest;
}

const welcomes = {
  joined: 'system.memberJoined',
  already_member: 'system.memberOpened',
  invited: 'system.memberJoinedInvite',
} as const;

/**
 * For everybody who has just let the person into a community: brings it into the window and opens it, unless they have
 * gone on from where they started. Whoever could press "Join" is welcomed, whatever the backend answers: a request that the
 * network has repeated finds them in already.
 */
export async function enterCommunity(
  shell: Shell,
  communityId: string,
  how: keyof typeof welcomes,
  start = shell.navigation.getSnapshot(),
): Promise<boolean> {
  const { use, navigation } = shell;
  await use(communityStore).reloadCommunities();
  await use(communityStore).reloadCommunity(communityId);
  if (shell.hasEnded) return false;
  const community = use(communityStore).find(communityId);
  if (!community) {
    pushToast(
      systemText(how === 'already_member' ? 'system.workspaceLoadExisting' : 'system.workspaceLoadJoined'),
      'error',
    );
    return true;
  }
  if (navigation.getSnapshot() !== start || navigation.isOnTheWay()) return true;
  await openCommunityLanding(shell, communityId);
  const usual = systemText(`onboarding.kind.${community.kind}.landing`);
  const { landingLabel: destination = usual } = resolveCommunityLanding(community);
  pushToast(systemText(welcomes[how], { community: community.name, destination }), 'success');
  return true;
}

/**
 * Joins a community of Discovery, or asks its people to be let in. Somebody who is let in at once stands in it afterwards.
 * Answers nothing when neither was possible; the person knows why. Where nobody has to be asked, but rules have to be
 * accepted, `onRules` shows them in place of the dialog.
 */
export async function requestAccess(
  shell: Shell,
  communityId: string,
  name: string,
  onRules?: () => void,
): Promise<'requested' | 'entered' | undefined> {
  const start = shell.navigation.getSnapshot();
  const answer = await communityDiscoveryService.joinFromSearch(communityId);
  if (shell.hasEnded) return undefined;
  if (answer.ok) {
    if (answer.data !== 'requested') {
      return (await enterCommunity(shell, communityId, 'joined', start)) ? 'entered' : undefined;
    }
    shell.use(ownJoinRequests).add(communityId);
    pushToast(systemText('system.requestSentFor', { name }), 'success');
    return 'requested';
  }
  const dialog = shell.use(joinCommunityDialog);
  const showRules = onRules ?? (dialog && (() => void shell.dialogs.open(dialog, { communityId })));
  if (showRules && answer.error.code === 'RULES_ACCEPTANCE_REQUIRED') showRules();
  else pushFailure(answer.error);
  return undefined;
}

/** People who may read along stay visitors of a public community; others lose sight of it. */
export async function leaveCommunity(shell: Shell, communityId: string): Promise<boolean> {
  const { use, userId } = shell;
  const communities = use(communityStore);
  const community = communities.find(communityId);
  if (!community) return false;
  use(departures).add(communityId);
  const left = await communityMembershipService.leaveCommunity(communityId);
  if (shell.hasEnded) return false;
  if (left.ok) {
    // Others may have come or gone meanwhile.
    const { members } = communities.find(communityId) ?? community;
    communities.patchCommunity(communityId, {
      members: members.filter(member => member.userId !== userId),
      currentUserMembershipUserId: undefined,
    });
    pushToast(systemText('system.communityLeft', { community: community.name }));
    if (!getCommunityAccess(userId, community).canViewPublicContent) await closeCommunity(shell, communityId);
  } else pushFailure(left.error);
  use(departures).delete(communityId);
  return left.ok;
}

/** Takes a community out of the window. Whoever is in it finds themselves among their other communities. */
export async function closeCommunity(shell: Shell, communityId: string): Promise<void> {
  const { selection, removeCommunity } = shell.use(communityStore);
  const isOpen = selection.getSnapshot().community.id === communityId;
  if (isOpen && isCommunityShown(shell, communityId)) await shell.navigation.open('communityHub');
  removeCommunity(communityId);
}
