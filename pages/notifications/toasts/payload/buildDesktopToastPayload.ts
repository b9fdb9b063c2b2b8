import type { DesktopToastPayload } from '#contract/exchanges/notificationExchanges.ts';
import type { NotificationSettings } from '#core/settings/settingsDocument.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { writeEventStart } from '../../inbox/writeEventStart.ts';
import { writePreview } from '../../inbox/writePreview.ts';
import {
  cleanActorName,
  cleanToastText,
  type DesktopNotificationCandidate,
  type DesktopNotificationType,
  notificationsText,
} from '../desktopNotification.ts';
import { mentionedYou } from '../noticeTitles.ts';

type Settings = Pick<NotificationSettings, 'soundEnabled' | 'showMessagePreview'>;

const looks = {
  friend_request_received: { type: 'friend-request', accent: 'indigo' },
  friend_request_accepted: { type: 'friend-accepted', accent: 'teal' },
  dm_received: { type: 'dm', accent: 'indigo' },
  mention_received: { type: 'mention', accent: 'teal' },
  channel_message: { type: 'channel', accent: 'indigo' },
  announcement_posted: { type: 'channel', accent: 'rose' },
  friend_online: { type: 'friend-online', accent: 'teal' },
  followed_user_live: { type: 'live', accent: 'rose' },
  followed_publisher_live: { type: 'live', accent: 'rose' },
  meeting_waiting_request: { type: 'meeting', accent: 'teal' },
  meeting_waiting_result: { type: 'meeting', accent: 'teal' },
  event_invited: { type: 'event', accent: 'indigo' },
  event_requested: { type: 'event', accent: 'indigo' },
  event_admitted: { type: 'event', accent: 'teal' },
  event_moved: { type: 'event', accent: 'indigo' },
  event_relocated: { type: 'event', accent: 'indigo' },
  event_cancelled: { type: 'event', accent: 'rose' },
  event_reminder: { type: 'event', accent: 'teal' },
  event_begins: { type: 'event', accent: 'teal' },
} as const satisfies Record<DesktopNotificationType, Pick<DesktopToastPayload, 'type' | 'accent'>>;

const eventNews = {
  event_invited: 'local.event.invited',
  event_requested: 'local.event.requested',
  event_admitted: 'local.event.admitted',
  event_moved: 'local.event.moved',
  event_relocated: 'local.event.relocated',
  event_cancelled: 'local.event.cancelled',
  event_reminder: 'local.event.reminder',
  event_begins: 'local.event.begins',
} as const;

/** What a host said to somebody's request to come into a meeting. */
const decisions = ['admitted', 'denied', 'expired'] as const;

type Shown = Pick<DesktopNotificationCandidate, 'id' | 'type' | 'safeMetadata'>;

export function buildDesktopToastPayload(
  { id, type: subject, safeMetadata }: Shown,
  { soundEnabled, showMessagePreview }: Settings,
): DesktopToastPayload {
  const { type, accent } = looks[subject];
  const read = (name: string, length: number) => cleanToastText(safeMetadata[name], length);
  const { language } = settingsService.getSettings().appearanceSettings;
  const preview = (name: string) => showMessagePreview && writePreview(read(name, 180), language);
  const actor = cleanActorName(safeMetadata);
  const room = read('room_title', 120);
  const decision = decisions.find(word => word === safeMetadata.decision);
  function findTitle(): string {
    if (type === 'mention') return mentionedYou(language, actor);
    if (decision) return notificationsText(`local.meeting.waiting.${decision}.title`);
    if (type === 'event') return read('event_title', 120);
    return type === 'channel' ? read('place_name', 160) : actor;
  }
  const title = findTitle();
  const time = writeEventStart(read('starts_at', 40), read('time_zone', 60));
  const bodies = {
    'friend-request': () => notificationsText('desktop.friendRequestReceived.body'),
    'friend-accepted': () => notificationsText('desktop.friendRequestAccepted.body'),
    dm: () => preview('message_preview') || notificationsText('desktop.dmReceived.hidden'),
    mention: () => preview('excerpt') || title,
    channel: () => {
      const excerpt = preview('excerpt');
      return excerpt
        ? joinLabel(actor, excerpt, language)
        : notificationsText('desktop.channelMessage.hidden', { name: actor });
    },
    'friend-online': () => notificationsText('desktop.friendOnline.body'),
    live: () => read('stream_title', 120) || notificationsText('desktop.liveNow.body'),
    event: () => notificationsText(eventNews[subject as keyof typeof eventNews], { time, venue: read('venue', 200) }),
    meeting: () => (decision ? room : notificationsText('desktop.meetingRequest.body', { room })),
  };
  return {
    notificationId: id,
    type,
    title,
    body: bodies[type](),
    closeLabel: notificationsText('desktop.dismiss'),
    soundEnabled,
    accent,
    ...buttonsOf(type),
  };
}

function buttonsOf(type: DesktopToastPayload['type']): Pick<DesktopToastPayload, 'primaryAction' | 'secondaryAction'> {
  switch (type) {
    case 'friend-request':
      return {
        primaryAction: { action: 'accept', label: notificationsText('desktop.accept') },
        secondaryAction: { action: 'decline', label: notificationsText('desktop.decline') },
      };
    case 'friend-accepted':
      return {
        primaryAction: { action: 'message', label: notificationsText('desktop.message') },
        secondaryAction: { action: 'open', label: notificationsText('desktop.viewProfile') },
      };
    case 'friend-online':
      return { primaryAction: { action: 'open', label: notificationsText('desktop.viewProfile') } };
    case 'live':
      return { primaryAction: { action: 'watch-live', label: notificationsText('desktop.watchLive') } };
    case 'meeting':
      return { primaryAction: { action: 'open', label: notificationsText('desktop.openMeeting') } };
    case 'event':
      return { primaryAction: { action: 'open', label: notificationsText('desktop.openEvent') } };
    default:
      return { primaryAction: { action: 'open', label: notificationsText('desktop.openConversation') } };
  }
}
