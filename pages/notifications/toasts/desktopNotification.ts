import type { SupabaseClient } from '@supabase/supabase-js';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { cutText } from '#core/values/cutText.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { Translator } from '#i18n/locales/messages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

/** What is also shown outside the window, and under which choice of the settings it falls. */
const preferenceCategories = {
  friend_request_received: 'friend_request',
  friend_request_accepted: 'friend_acceptance',
  dm_received: 'direct_message',
  mention_received: 'mention',
  channel_message: 'message',
  announcement_posted: 'community_announcement',
  friend_online: 'friend_online',
  followed_publisher_live: 'followed_publisher_live',
  followed_user_live: 'followed_user_live',
  meeting_waiting_request: 'meeting',
  meeting_waiting_result: 'meeting',
  event_invited: 'event_reminder',
  event_requested: 'event_reminder',
  event_admitted: 'event_reminder',
  event_moved: 'event_reminder',
  event_relocated: 'event_reminder',
  event_cancelled: 'event_reminder',
  event_reminder: 'event_reminder',
  event_begins: 'event_reminder',
} as const;

export type DesktopNotificationType = keyof typeof preferenceCategories;

/** A notification that the backend offers to this device. */
export interface DesktopNotificationCandidate {
  readonly id: string;
  readonly type: DesktopNotificationType;
  /** What may be shown to whoever looks at the screen. */
  readonly safeMetadata: Readonly<Record<string, unknown>>;
  readonly createdAt: string;
}

export const toNotificationPreferenceCategory = (type: DesktopNotificationType) => preferenceCategories[type];

const toDesktopNotificationType = (value: unknown): DesktopNotificationType | undefined =>
  typeof value === 'string' && Object.hasOwn(preferenceCategories, value)
    ? (value as DesktopNotificationType)
    : undefined;

export function parseDesktopNotificationCandidate(row: unknown): DesktopNotificationCandidate | undefined {
  const { notification_id: id, notification_type, safe_metadata, created_at } = isRecord(row) ? row : {};
  const type = toDesktopNotificationType(notification_type);
  if (!type || typeof id !== 'string' || !id) return undefined;
  return {
    id,
    type,
    safeMetadata: isRecord(safe_metadata) ? safe_metadata : {},
    createdAt: typeof created_at === 'string' ? created_at : new Date().toISOString(),
  };
}

/** What happened while this device wasn't listening. Nothing when nobody can say. */
export async function listDesktopNotificationCatchUp(
  client: SupabaseClient | null = getSupabaseClient(),
): Promise<DesktopNotificationCandidate[]> {
  const reply = await client?.rpc('list_recent_desktop_notification_delivery_candidates', { limit_count: 10 });
  const rows: unknown = reply?.data;
  return Array.isArray(rows) ? rows.flatMap(row => parseDesktopNotificationCandidate(row) ?? []) : [];
}

/** The language of the settings, as these texts appear outside the page. */
export const notificationsText: Translator<'notifications'> = (key, ...params) =>
  createTranslator('notifications', settingsService.getSettings().appearanceSettings.language)(key, ...params);

/** Texts of other people as the cards can show them. */
export const cleanToastText = (text: unknown, length: number): string =>
  // biome-ignore lint/suspicious/noControlCharactersInRegex: those are meant
  typeof text === 'string' ? cutText(text.replaceAll(/[\0-\x1f\x7f]/g, ' ').trim(), length) : '';

/** Who did it, in one line. */
export const cleanActorName = ({ actor_display_name: name }: Readonly<Record<string, unknown>>): string =>
  cleanToastText(name, 80) || notificationsText('desktop.someone');
