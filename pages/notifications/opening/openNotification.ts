import { communityStore } from '#communities/joined/communityStore.ts';
import { openManagement } from '#communities/panels/openManagement.ts';
import { rewardCelebration } from '#people/records/rewardCelebration.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { isSignInLink, type PlaceLink } from '#shell/links/deepLink.ts';
import { parseDeepLink } from '#shell/links/parseDeepLink.ts';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { notificationCenter } from '../inbox/notificationCenter.ts';
import type { MembershipEvent, NotificationItem } from '../inbox/notificationItem.ts';

/** Leads people to what an entry of the inbox is about. It counts as read once they are there. */
export async function openNotification(shell: Shell, notification: NotificationItem): Promise<boolean> {
  if (!(await follow(shell, notification))) return false;
  shell.overlays.closeNotifications();
  shell.use(notificationCenter).markRead(notification.id);
  return true;
}

/** Where those who look after a community do something about it. */
const managedIn: Partial<Record<MembershipEvent, 'members' | 'moderation'>> = {
  requested: 'members',
  joined: 'members',
  reported: 'moderation',
};

/** Where those who run a business do something about it. */
const answeredIn = {
  businessRole: 'overview',
  campaignReview: 'campaigns',
  categoryReview: 'categories',
  productQuestion: 'questions',
  productReview: 'products',
  profileReview: 'presentation',
} as const;

async function follow(shell: Shell, item: NotificationItem): Promise<boolean> {
  const { category, title, rewardGrantId, localCopy, context } = item;
  const { userId, deepLink } = context;
  if (rewardGrantId && shell.use(rewardCelebration).celebrate(rewardGrantId)) return true;
  // The answer is given on one's own page, not on theirs.
  if (localCopy?.kind === 'followRequest' && localCopy.event === 'requested') return shell.navigation.open('profile');
  if (localCopy?.kind === 'businessInvitation') return shell.navigation.open('businessOwner');
  if (localCopy && 'organizationId' in localCopy) {
    const { organizationId, kind } = localCopy;
    return shell.navigation.open({ view: 'businessOwner', organizationId, section: answeredIn[kind] });
  }
  if (localCopy?.kind === 'application') {
    if (localCopy.program === 'creator') return shell.navigation.open('publisherApplication');
    shell.overlays.openSettings('Applications');
    return true;
  }
  const isDecided = localCopy?.kind === 'membership' && localCopy.event === 'banned';
  if (isDecided || localCopy?.kind === 'moderationAppeal' || localCopy?.kind === 'hiddenText') {
    shell.overlays.openSettings('Legal', 'legal-cases');
    return true;
  }
  const section = localCopy?.kind === 'membership' ? managedIn[localCopy.event] : undefined;
  // To a community that isn't there the way below leads, or says why it doesn't.
  const community = section && shell.use(communityStore).find(context.communityId ?? '');
  if (section === 'moderation' && community?.kind === 'podcast') {
    return (await import('#audio/podcasts/openPodcastReports.ts')).openPodcastReports(shell, community.id);
  }
  if (community) return openManagement(shell, community.id, section);
  if (category === 'dm' && userId && shell.use(blockedUserIds).getSnapshot().includes(userId)) {
    pushToast(systemText('system.blockedDm'), 'error');
    return false;
  }
  const link = deepLink ? readPlace(deepLink) : describePlace(context);
  if (link) return openDeepLink(shell, link);
  if (deepLink) {
    pushToast(systemText('system.notificationDestinationUnavailable'), 'error');
    return false;
  }
  if (category === 'dm' && userId) return shell.navigation.open({ view: 'directMessages', userId });
  pushToast(title);
  return true;
}

/** What somebody else wrote must not sign the reader in anywhere. */
export function readPlace(text: string): PlaceLink | undefined {
  const result = parseDeepLink(text);
  return result.ok && !isSignInLink(result.action) ? result.action : undefined;
}

function describePlace(context: NotificationItem['context']): PlaceLink | undefined {
  const { communityId, channelId, messageId, radioSessionId, podcastEpisodeId } = context;
  if (!communityId) return undefined;
  if (radioSessionId) return { type: 'radio', communityId, sessionId: radioSessionId };
  if (podcastEpisodeId) return { type: 'podcast', communityId, episodeId: podcastEpisodeId };
  return { type: 'community', communityId, ...(channelId && { channelId }), ...(messageId && { messageId }) };
}
