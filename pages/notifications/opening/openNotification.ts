import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { isSignInLink, type PlaceLink } from '#shell/links/deepLink.ts';
import { parseDeepLink } from '#shell/links/parseDeepLink.ts';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { kindOf } from '../inbox/noticeKinds.ts';
import { notificationCenter } from '../inbox/notificationCenter.ts';
import type { NotificationItem } from '../inbox/notificationItem.ts';

/** Leads people to what an entry of the inbox is about. It counts as read once they are there. */
export async function openNotification(shell: Shell, notification: NotificationItem): Promise<boolean> {
  if (!(await follow(shell, notification))) return false;
  shell.overlays.closeNotifications();
  shell.use(notificationCenter).markRead(notification.id);
  return true;
}

async function follow(shell: Shell, item: NotificationItem): Promise<boolean> {
  const { category, title, localCopy, context } = item;
  const { userId, deepLink } = context;
  const led = localCopy && kindOf(shell.features, localCopy)?.follow?.(shell, localCopy, item);
  if (led !== undefined) return led;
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
