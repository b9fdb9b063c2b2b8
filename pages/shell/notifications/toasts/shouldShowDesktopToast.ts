import { isMentionNotificationEnabled } from '#core/messaging/mentions.ts';
import type { NotificationSettings } from '#core/settings/settingsDocument.ts';
import { type AttentionState, attentionId } from '../../attention/attention.ts';
import { readPlace } from '../../navigation/openNotification.ts';
import { routeNotification } from '../notificationRouting.ts';
import { type DesktopNotification, desktopNotificationKinds, readMetadata } from './desktopNotification.ts';

/** Nobody is told outside the window of what they see inside it. */
export function shouldShowDesktopToast(
  notification: DesktopNotification,
  { isWindowFocused, shown }: AttentionState,
  settings: NotificationSettings,
): boolean {
  if (notification.type === 'mention_received' && !isMentionNotificationEnabled(settings)) return false;
  const conversationId = readMetadata(notification, 'conversation_id');
  const link = readPlace(readMetadata(notification, 'content_url'));
  const place = link?.type === 'community' ? link : undefined;
  const eventChannelId = conversationId ? attentionId.directMessages(conversationId) : place?.channelId;
  const isShown = eventChannelId !== undefined && shown.has(eventChannelId);
  return routeNotification({
    category: desktopNotificationKinds[notification.type].category,
    settings,
    communityId: place?.communityId,
    eventChannelId,
    activeChannelId: isShown ? eventChannelId : null,
    appFocused: isWindowFocused,
    isNearBottom: isShown && shown.get(eventChannelId),
  }).desktop;
}
