import { messageStore } from '#chat/history/messageStore.ts';
import { messageLinkResolver } from '#chat/links/messageLinkResolver.ts';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { openLinkedProfile } from '#people/opening/openLinkedProfile.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import type { PlaceLink } from '#shell/links/deepLink.ts';
import { blockedUserIds } from '#shell/navigation/badgeFacts.ts';
import type { Way } from '#shell/navigation/navigation.ts';
import { meetingEntrance } from '#shell/navigation/navigationServices.ts';
import type { Destination } from '#shell/navigation/places.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { joinWithInviteDialog } from '../menus/menuServices.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { resolveCommunityLanding } from '../rules/communityLanding.ts';
import { deepLinkDestinationGate, type GateContext } from './deepLinkDestinationGate.ts';
import { findCommunity } from './findCommunity.ts';
import { selectCommunity } from './openCommunity.ts';
import { openPublicAddress } from './openPublicAddress.ts';

type CommunityLink = Extract<PlaceLink, { communityId: string }>;
type SimpleLink = Exclude<
  PlaceLink,
  CommunityLink | { type: 'authOpen' | 'invite' | 'publicAddress' | 'profile' | 'profileUser' }
>;

/** Leads people where a link points. Answers whether they got there; if not, they have been told why. */
export async function openDeepLink(shell: Shell, link: PlaceLink): Promise<boolean> {
  if ('communityId' in link) return shell.navigation.prepare(way => followIntoCommunity(shell, link, way));
  if (!mayFollow(link, describeContext(shell, []))) return false;
  switch (link.type) {
    case 'authOpen':
      return true;
    case 'invite':
      return invite(shell, link.code);
    case 'profile':
    case 'profileUser':
      return openLinkedProfile(shell, link);
    case 'publicAddress':
      return openPublicAddress(shell, link);
    default:
      return shell.navigation.open(findPlace(link));
  }
}

async function followIntoCommunity(shell: Shell, link: CommunityLink, way: Way): Promise<void> {
  const { ok, community } = await findCommunity(shell, link.communityId);
  if (!way.isCurrent()) return;
  if (!ok) {
    pushToast(systemText('system.communityAccessRefreshFailed'), 'error');
    return;
  }
  const context = describeContext(shell, community ? [community] : []);
  if (!mayFollow(link, context) || !community) return;
  const channelId = 'channelId' in link ? link.channelId : undefined;
  const messageId = link.type === 'community' ? link.messageId : undefined;
  if (channelId && messageId) {
    const { communityId } = link;
    const localMessage = context.findMessage(channelId, messageId);
    const request = { ...context, communityId, channelId, messageId, localMessage };
    const message = await messageLinkResolver.resolve(request);
    if (!way.isCurrent()) return;
    if (!message.ok) {
      // Without a network nobody can say whether the message is still there.
      const isOffline = networkStatusService.getSnapshot().product === 'OFFLINE';
      pushToast(isOffline ? systemText('system.channelAccessRefreshFailed') : message.reason, 'error');
      return;
    }
  }
  const { view } = resolveCommunityLanding(community);
  way.open(view === 'community' && messageId ? { view, messageId } : view, () => {
    selectCommunity(shell, community, channelId);
    const { memory } = shell.use(communityStore);
    if (link.type === 'radio') memory.remember('radioSession', community.id, link.sessionId);
    if (link.type === 'podcast') memory.remember('podcastEpisode', community.id, link.episodeId);
    if ('roomId' in link) shell.use(meetingEntrance).enter(link);
  });
}

const describeContext = ({ userId, use }: Shell, communities: readonly WorkspaceCommunity[]) =>
  ({
    currentUserId: userId,
    communities,
    blockedUserIds: use(blockedUserIds).getSnapshot(),
    findMessage: (channelId, messageId) =>
      use(messageStore)
        .of(channelId)
        .getSnapshot()
        .messages.find(({ id }) => id === messageId),
  }) satisfies GateContext;

function mayFollow(link: PlaceLink, context: GateContext): boolean {
  const verdict = deepLinkDestinationGate.validate(link, context);
  if (!verdict.allowed) pushToast(verdict.reason, 'error');
  return verdict.allowed;
}

function invite({ use, dialogs }: Shell, code: string): boolean {
  const dialog = use(joinWithInviteDialog);
  if (dialog) dialogs.open(dialog, { code });
  else pushToast(systemText('system.linkUnavailable'), 'error');
  return dialog !== null;
}

function findPlace(link: SimpleLink): Destination {
  switch (link.type) {
    case 'friends':
      return 'friends';
    case 'directMessage':
      return { view: 'directMessages', conversationId: link.conversationId };
    case 'clips':
      return { view: 'clips', clipId: link.clipId };
    case 'liveNow':
      return { view: 'live', liveSessionId: link.liveSessionId };
    case 'publicPost':
      return { view: 'mentionFeed', publicPostUrl: link.url };
    case 'business':
      return { view: link.target.productSlug ? 'businessProduct' : 'businessProfile', target: link.target };
  }
}
