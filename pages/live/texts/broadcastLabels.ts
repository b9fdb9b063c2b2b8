import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { writeShortNumber } from '#i18n/languages/writeShortNumber.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { LiveShareSession } from '../shares/liveShare.ts';
import type { LiveNowTranslator } from './liveNowText.ts';

export const liveBroadcasterName = ({
  broadcasterDisplayName,
  broadcasterUsername,
}: Pick<LiveShareSession, 'broadcasterDisplayName' | 'broadcasterUsername'>): string =>
  broadcasterDisplayName.trim() || broadcasterUsername;

/** What a stream is called, also when its broadcaster gave it no name. */
export const liveTitle = (
  share: Pick<LiveShareSession, 'title' | 'broadcasterDisplayName' | 'broadcasterUsername'>,
  t: LiveNowTranslator,
): string => share.title.trim() || t('untitled', { name: liveBroadcasterName(share) });

/** Short beside an eye, and in words for those who hear it. Null where the broadcaster keeps it to themselves. */
export function formatLiveViewerCount(count: number | null | undefined, locale: UiLanguageCode) {
  if (count === null || count === undefined) return null;
  const visible = writeShortNumber(count, locale);
  return { visible, accessible: createTranslator('live', locale)('player.viewersAria', { count }) };
}

/** Undefined for a code that no language has. */
export function nameLiveLanguage(code: string | null | undefined, locale: UiLanguageCode): string | undefined {
  if (!code) return undefined;
  try {
    return new Intl.DisplayNames(getUiLanguageTag(locale), { type: 'language', fallback: 'none' }).of(code);
  } catch {
    return undefined;
  }
}
