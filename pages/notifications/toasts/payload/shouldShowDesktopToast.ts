import { isMentionNotificationEnabled } from '#core/messaging/mentions.ts';
import type { NotificationSettings } from '#core/settings/settingsDocument.ts';
import { type AttentionState, attentionId } from '#shell/attention/attention.ts';
import type { NotificationPolicySnapshot } from '#shell/navigation/badgeFacts.ts';
import { readPlace } from '../../opening/openNotification.ts';
import { routeNotification } from '../../routing/notificationRouting.ts';
import { type DesktopNotificationCandidate, toNotificationPreferenceCategory } from '../desktopNotification.ts';

/** Nobody is told outside the window of what they see inside it. */
export function shouldShowDesktopToast(
  { type, safeMetadata }: DesktopNotificationCandidate,
  { isWindowFocused, shown, inSmallWindow }: AttentionState,
  settings: NotificationSettings,
  policy: NotificationPolicySnapshot,
): boolean {
  if (type === 'mention_received' && !isMentionNotificationEnabled(settings)) return false;
  const conversationId = readText(safeMetadata.conversation_id);
  const link = readPlace(readText(safeMetadata.content_url));
  const place = link?.type === 'community' ? link : undefined;
  const eventChannelId = conversationId ? attentionId.directMessages(conversationId) : place?.channelId;
  if (eventChannelId !== undefined && eventChannelId === inSmallWindow) return false;
  const roomId = link?.type === 'meeting' ? link.roomId : undefined;
  const isShown = eventChannelId !== undefined && shown.has(eventChannelId);
  const event = {
    category: toNotificationPreferenceCategory(type),
    settings,
    communityId: place?.communityId,
    eventChannelId,
    activeChannelId: isShown ? eventChannelId : null,
    eventMeetingRoomId: roomId,
    activeMeetingRoomId: roomId !== undefined && shown.has(attentionId.meetingRoom(roomId)) ? roomId : null,
    appFocused: isWindowFocused,
    isNearBottom: isShown && shown.get(eventChannelId),
  };
  return routeNotification(event, policy).desktop;
}

const readText = (value: unknown) => (typeof value === 'string' ? value : '');
