import type { DesktopToastPayload } from '#contract/exchanges/notificationExchanges.ts';
import type { NotificationSettings } from '#core/settings/settingsDocument.ts';
import { cutText } from '#core/values/cutText.ts';
import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';
import type { Translator } from '#i18n/locales/messages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { mentionedYou } from '../mentionedYou.ts';
import { type DesktopNotification, desktopNotificationKinds, readMetadata } from './desktopNotification.ts';

type Settings = Pick<NotificationSettings, 'soundEnabled' | 'showMessagePreview'>;

export function buildDesktopToastPayload(
  notification: DesktopNotification,
  { soundEnabled, showMessagePreview }: Settings,
  language: UiLanguageCode,
): DesktopToastPayload {
  const t = createTranslator('notifications', language);
  const read = (name: string, length: number) => cleanToastText(readMetadata(notification, name), length);
  const actor = read('actor_display_name', 80) || t('desktop.someone');
  const { type, accent } = desktopNotificationKinds[notification.type];
  const title = type === 'mention' ? mentionedYou(language, actor) : actor;
  const preview = (name: string) => showMessagePreview && read(name, 180);
  const bodies = {
    'friend-request': () => t('desktop.friendRequestReceived.body'),
    'friend-accepted': () => t('desktop.friendRequestAccepted.body'),
    dm: () => preview('message_preview') || t('desktop.dmReceived.hidden'),
    mention: () => preview('excerpt') || title,
    'friend-online': () => t('desktop.friendOnline.body'),
    live: () => read('stream_title', 120) || t('desktop.liveNow.body'),
  };
  return {
    notificationId: notification.id,
    type,
    title,
    body: bodies[type](),
    closeLabel: t('desktop.dismiss'),
    soundEnabled,
    accent,
    ...buttonsOf(type, t),
  };
}

function buttonsOf(
  type: DesktopToastPayload['type'],
  t: Translator<'notifications'>,
): Pick<DesktopToastPayload, 'primaryAction' | 'secondaryAction'> {
  switch (type) {
    case 'friend-request':
      return {
        primaryAction: { action: 'accept', label: t('desktop.accept') },
        secondaryAction: { action: 'decline', label: t('desktop.decline') },
      };
    case 'friend-accepted':
      return {
        primaryAction: { action: 'message', label: t('desktop.message') },
        secondaryAction: { action: 'open', label: t('desktop.viewProfile') },
      };
    case 'friend-online':
      return { primaryAction: { action: 'open', label: t('desktop.viewProfile') } };
    case 'live':
      return { primaryAction: { action: 'watch-live', label: t('desktop.watchLive') } };
    default:
      return { primaryAction: { action: 'open', label: t('desktop.openConversation') } };
  }
}

const cleanToastText = (text: string, length: number): string =>
  // biome-ignore lint/suspicious/noControlCharactersInRegex: others wrote it, and the cards show none.
  cutText(text.replaceAll(/[\u0000-\u001f\u007f]/g, ' ').trim(), length);
