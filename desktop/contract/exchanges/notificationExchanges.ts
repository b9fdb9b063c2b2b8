import type { NativeNotification } from '../bridge.ts';
import { isSafeDeepLink } from '../links/deepLink.ts';
import type { Payloads, PushReaders } from './exchange.ts';
import { accept, isBoolean, isOneOf, isRecord, isText } from './reader.ts';
import { sanitizeText } from './sanitizeText.ts';

/** One notification card. */
export interface DesktopToastPayload {
  notificationId: string;
  type:
    | 'friend-request'
    | 'friend-accepted'
    | 'dm'
    | 'friend-online'
    | 'live'
    | 'mention'
    | 'channel'
    | 'meeting'
    | 'event';
  accent: 'indigo' | 'teal' | 'rose';
  title: string;
  body: string;
  closeLabel: string;
  soundEnabled: boolean;
  primaryAction?: DesktopToastButton;
  secondaryAction?: DesktopToastButton;
}

export interface DesktopToastButton {
  label: string;
  action: Exclude<DesktopToastAction, 'dismiss'>;
}

export type DesktopToastAction = 'open' | 'dismiss' | 'accept' | 'decline' | 'message' | 'watch-live';

export interface NotificationRequests {
  notificationShow(notification: NativeNotification): void;
  notificationGetCapability(): { supported: boolean };
  notificationSendTest(): void;
  desktopNotificationToastShow(card: DesktopToastPayload): void;
  desktopNotificationToastWithdraw(notificationIds: string[]): void;
  /** Comes from the cards' own window. Whether such a card is shown, only the host knows. */
  desktopNotificationToastAction(answer: { action: string; notificationId: string }): void;
}

export interface NotificationPushes {
  desktopNotificationToastEvent: { action: DesktopToastAction; notificationId: string };
}

const notificationId = /^[\da-f]{8}-[\da-f-]{27,36}$/i;
const isToastType = isOneOf(
  'friend-request',
  'friend-accepted',
  'dm',
  'friend-online',
  'live',
  'mention',
  'channel',
  'meeting',
  'event',
);
const isAccent = isOneOf('indigo', 'teal', 'rose');
const isButtonAction = isOneOf('open', 'accept', 'decline', 'message', 'watch-live');

export const isDesktopToastAction = (value: unknown): value is DesktopToastAction =>
  value === 'dismiss' || isButtonAction(value);

const isButton = (value: unknown): boolean =>
  value === undefined || (isRecord(value) && isText(value.label, 80) && isButtonAction(value.action));

/** Texts are tested here, not cut: the cards clean what they show. */
const isDesktopToastPayload = (value: unknown): value is DesktopToastPayload =>
  isRecord(value) &&
  isText(value.notificationId) &&
  notificationId.test(value.notificationId) &&
  isToastType(value.type) &&
  isAccent(value.accent) &&
  isText(value.title, 160) &&
  isText(value.body, 320) &&
  isText(value.closeLabel, 80) &&
  isBoolean(value.soundEnabled) &&
  isButton(value.primaryAction) &&
  isButton(value.secondaryAction);

const isListOfTexts = (value: unknown): value is string[] => Array.isArray(value) && value.every(each => isText(each));

function parseNotificationPayload(value: unknown): NativeNotification | null {
  if (!isRecord(value)) return null;
  const title = sanitizeText(value.title, 120);
  const body = sanitizeText(value.body, 240);
  const { silent, deepLink } = value;
  return title
    ? {
        title,
        body,
        silent: isBoolean(silent) ? silent : undefined,
        deepLink: isSafeDeepLink(deepLink) ? deepLink : undefined,
      }
    : null;
}

export const notificationPayloads: Payloads<NotificationRequests> = {
  notificationShow: { read: parseNotificationPayload, refusal: 'INVALID_NOTIFICATION_PAYLOAD' },
  notificationGetCapability: null,
  notificationSendTest: null,
  desktopNotificationToastShow: {
    read: accept(isDesktopToastPayload),
    refusal: 'INVALID_DESKTOP_NOTIFICATION_TOAST',
  },
  desktopNotificationToastWithdraw: {
    read: accept(isListOfTexts),
    refusal: 'INVALID_DESKTOP_NOTIFICATION_TOAST',
  },
  desktopNotificationToastAction: {
    read: value =>
      isRecord(value) ? { action: String(value.action), notificationId: String(value.notificationId) } : null,
    refusal: 'UNTRUSTED_DESKTOP_NOTIFICATION_TOAST_SENDER',
  },
};

export const notificationPushes: PushReaders<NotificationPushes> = {
  desktopNotificationToastEvent: value =>
    isRecord(value) && isDesktopToastAction(value.action) && isText(value.notificationId)
      ? { action: value.action, notificationId: value.notificationId }
      : null,
};
