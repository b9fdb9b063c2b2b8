import type { NotificationSettings } from '#core/settings/settingsDocument.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import type { LogSentence } from '#core/values/serviceResult.ts';
import type { NotificationPolicySnapshot } from '#shell/navigation/badgeFacts.ts';
import { isQuietHoursActive } from './hours/quietHours.ts';
import { notificationDigest } from './notificationDigest.ts';

export interface NotificationRoutingInput {
  /** What it is about. A category that nobody can switch off, such as "system", has no setting of its own. */
  readonly category: string;
  /** In place of the current ones. */
  readonly settings?: NotificationSettings | undefined;
  readonly isMention?: boolean | undefined;
  readonly doNotDisturb?: boolean | undefined;
  readonly channelId?: string | undefined;
  readonly communityId?: string | undefined;
  readonly channelMuted?: boolean | undefined;
  readonly communityMuted?: boolean | undefined;
  /** What is on screen, and where it happened. */
  readonly activeChannelId?: string | null | undefined;
  readonly eventChannelId?: string | null | undefined;
  readonly activeMeetingRoomId?: string | null | undefined;
  readonly eventMeetingRoomId?: string | null | undefined;
  readonly appFocused?: boolean | undefined;
  /** The newest entry of what is on screen is in view. */
  readonly isNearBottom?: boolean | undefined;
}

export interface NotificationRoutingDecision {
  /** It may speak up outside the window. */
  readonly desktop: boolean;
  readonly inbox: boolean;
  readonly inAppUnread: boolean;
  /** For logs. */
  readonly reason: LogSentence;
}

const switches: Partial<Record<string, keyof NotificationSettings>> = {
  mention: 'mentions',
  reply: 'replies',
  reaction: 'reactions',
  direct_message: 'directMessages',
  community_announcement: 'communityAnnouncements',
  friend_request: 'friendRequests',
  friend_acceptance: 'friendAcceptances',
  friend_online: 'friendOnline',
  followed_user_live: 'followedUsersLive',
  followed_publisher_live: 'followedPublishersLive',
  radio_live: 'radioLive',
  radio_reminder: 'radioReminders',
  podcast_release: 'podcastReleases',
  event_reminder: 'eventReminders',
  incoming_call: 'incomingCalls',
};

const normalCategories = ['message', 'direct_message', 'reply', 'reaction', 'community_announcement'];

const isPlainMessage = (category: string, isMention: boolean) => normalCategories.includes(category) && !isMention;

/** Decides for everything that happens where people hear of it. Most of what keeps it quiet leaves it in the inbox. */
export function routeNotification(
  input: NotificationRoutingInput,
  policy: NotificationPolicySnapshot,
): NotificationRoutingDecision {
  const { category, settings = settingsService.getSettings().notificationSettings } = input;
  const isMention = input.isMention || category === 'mention';
  const isPlain = isPlainMessage(category, isMention);
  const isMuted = settings.muted || input.doNotDisturb || policy.doNotDisturb || policy.isBusy;
  const isScopeMuted =
    input.channelMuted ||
    input.communityMuted ||
    policy.mutedChannelIds.includes(input.channelId ?? input.eventChannelId ?? '') ||
    policy.mutedCommunityIds.includes(input.communityId ?? '');
  const isViewing = !!input.eventChannelId && input.activeChannelId === input.eventChannelId;
  const isInMeeting = !!input.eventMeetingRoomId && input.activeMeetingRoomId === input.eventMeetingRoomId;

  const drop = (reason: string) => ({ desktop: false, inbox: false, inAppUnread: false, reason });
  const keep = (reason: string, desktop = false) => ({ desktop, inbox: true, inAppUnread: !isViewing, reason });

  if (!settings.enabled) return drop('Desktop notifications are disabled in settings.');
  const ownSwitch = Object.hasOwn(switches, category) && switches[category];
  if (ownSwitch && !settings[ownSwitch]) return drop('This notification category is disabled in settings.');
  if (isMuted) return keep('Notifications are currently muted.');
  if (isQuietHoursSuppressed(settings, isMention, category)) {
    return keep('Quiet Hours suppressed this desktop notification.');
  }
  if (settings.mentionsOnly && isPlain) return keep('Only mention notifications are enabled.');
  if (notificationDigest.shouldDigestNotification(settings, category, isMention)) {
    return keep('Notification digest placeholder grouped this normal message.');
  }
  if (isScopeMuted && !(isMention && settings.allowMentionsFromMutedScopes)) {
    return keep('Muted channel or community suppressed this notification.');
  }
  if (input.appFocused && isInMeeting) return drop('User is already viewing this meeting.');
  if (input.appFocused && isViewing) {
    if (input.isNearBottom) return drop('User is already reading the active channel.');
    return { ...keep('Active channel notification routed in-app.'), inAppUnread: true };
  }
  return settings.nativeDesktopEnabled
    ? keep('Desktop notification allowed.', true)
    : keep('Native desktop notifications are disabled in settings.');
}

export function isQuietHoursSuppressed(
  { quietHours }: NotificationSettings,
  isMention: boolean,
  category: string,
): boolean {
  if (!isQuietHoursActive(quietHours) || (isMention && quietHours.allowMentions)) return false;
  if (quietHours.applyTo === 'normal_messages_only') return isPlainMessage(category, isMention);
  return quietHours.applyTo === 'all_notifications';
}

/** Whether the window itself may sound for it. That nothing may appear outside of the window says nothing about that. */
export function mayBeHeard(
  event: Omit<NotificationRoutingInput, 'settings'>,
  policy: NotificationPolicySnapshot,
): boolean {
  const settings = { ...settingsService.getSettings().notificationSettings, nativeDesktopEnabled: true };
  const isSilent = !settings.soundEnabled || isQuietHoursSoundOnly(settings, event.isMention === true);
  return !isSilent && routeNotification({ ...event, settings }, policy).desktop;
}

/** The notification appears then, but makes no sound. */
export const isQuietHoursSoundOnly = ({ quietHours }: NotificationSettings, isMention: boolean): boolean =>
  quietHours.applyTo === 'sounds_only' && isQuietHoursActive(quietHours) && !(isMention && quietHours.allowMentions);
