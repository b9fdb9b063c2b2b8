import type { UiLanguageCode } from '#contract/languages.ts';
import { ensureLocaleResources } from '#i18n/locales/localeResources.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { kindOf, type LocalNotificationCopy, type NoticeFeatures } from './noticeKinds.ts';
import type { RenderedNotificationCopy } from './notificationItem.ts';

/** Says it in a language whose texts are loaded, else in English. What is empty, the backend's own texts say. */
export function formatLocalNotificationCopy(
  features: NoticeFeatures,
  copy: LocalNotificationCopy,
  locale: UiLanguageCode = 'en',
): RenderedNotificationCopy {
  const words = kindOf(features, copy)?.say(copy, createTranslator('notifications', locale), locale);
  const { title = '', preview = '', context = '', desktopBody = preview } = words ?? {};
  return { title, preview, context, desktopBody };
}

/** For notices that the page makes up itself and has to store in words. */
export async function renderLocalNotificationCopy(
  features: NoticeFeatures,
  copy: LocalNotificationCopy,
  locale: UiLanguageCode,
): Promise<RenderedNotificationCopy> {
  await ensureLocaleResources(locale);
  return formatLocalNotificationCopy(features, copy, locale);
}
