import type { DesktopToastPayload } from '#contract/exchanges/notificationExchanges.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { ToastNotification } from '../../navigation/answerToast.ts';

/** What the backend may want to say outside the window, and what becomes of it there. */
export const desktopNotificationKinds = {
  friend_request_received: { category: 'friend_request', type: 'friend-request', accent: 'indigo' },
  friend_request_accepted: { category: 'friend_acceptance', type: 'friend-accepted', accent: 'teal' },
  dm_received: { category: 'direct_message', type: 'dm', accent: 'indigo' },
  mention_received: { category: 'mention', type: 'mention', accent: 'teal' },
  friend_online: { category: 'friend_online', type: 'friend-online', accent: 'teal' },
  followed_user_live: { category: 'followed_user_live', type: 'live', accent: 'rose' },
  followed_publisher_live: { category: 'followed_publisher_live', type: 'live', accent: 'rose' },
} as const satisfies Record<string, Pick<DesktopToastPayload, 'type' | 'accent'> & { category: string }>;

export type DesktopNotificationType = keyof typeof desktopNotificationKinds;

export interface DesktopNotification extends ToastNotification {
  readonly type: DesktopNotificationType;
}

export const isDesktopNotificationType = (value: unknown): value is DesktopNotificationType =>
  typeof value === 'string' && Object.hasOwn(desktopNotificationKinds, value);

export function readDesktopNotification(row: unknown): DesktopNotification | undefined {
  if (!isRecord(row) || typeof row.notification_id !== 'string' || !isDesktopNotificationType(row.notification_type)) {
    return undefined;
  }
  const { notification_id: id, notification_type: type, safe_metadata: metadata } = row;
  return { id, type, safeMetadata: isRecord(metadata) ? metadata : {} };
}

export function readMetadata({ safeMetadata }: DesktopNotification, name: string): string {
  const value = safeMetadata[name];
  return typeof value === 'string' ? value : '';
}
