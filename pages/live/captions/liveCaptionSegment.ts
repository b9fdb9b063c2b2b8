/*
 * Turns raw caption messages from the voice room into lines to show and keeps the short list of
 * them. A message is first matched against the current status, so that only the worker of the
 * active run is heard, and then its text is chosen for the wanted language. The resulting line is
 * passed to the append function, which returns a new list and leaves the old one as it was.
 */
import type { UiLanguageCode } from '#contract/languages.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isSupportedUiLanguage } from '#i18n/languages/uiLanguages.ts';
import type { LiveCaptionEvent } from '#voice/session/roomMessages.ts';
import type { LiveCaptionStatus } from './liveCaptionStatus.ts';

/** A line as it is shown. */
export interface LiveCaptionSegment {
  readonly id: string;
  /** In the wanted language; empty where there is no translation. */
  readonly text: string;
  readonly original: string;
  /**
   * False also when the text was taken from `translations` but the wanted language is the one
   * spoken.
   */
  readonly translated: boolean;
  readonly receivedAt: number;
  readonly unavailable: boolean;
}

const longestId = 180;
const longestText = 4_096;
const longestTranslation = 12_000;
const mostLanguages = 10;
const mostShown = 2;
/**
 * In milliseconds. Age is measured only when another line is appended, so nothing here removes the
 * last line after a silence.
 */
const lifetime = 30_000;

/** Null for what isn't shown: lines of another stream or of captions that have ended, and unfinished ones. */
export function parseLiveCaptionSegment(
  { roomName, senderIdentity, payload }: LiveCaptionEvent,
  status: LiveCaptionStatus | null | undefined,
  language: UiLanguageCode | null,
  receivedAt = Date.now(),
): LiveCaptionSegment | null {
  if (!status?.configured || status.status !== 'active' || !status.captionId || !isRecord(payload)) return null;
  if (roomName !== status.roomName || senderIdentity !== status.workerIdentity || payload.final !== true) return null;
  const run = ['captionId', 'sessionId', 'generation', 'sourceLanguage'] as const;
  // All four must be equal. After a restart the generation or id differs, so a late line of the
  // earlier run is dropped.
  if (run.some(name => payload[name] !== status[name])) return null;
  const { segmentId: id, text: original, translations, unavailableTargets: missing } = payload;
  if (!isTextWithin(id, longestId) || !isTextWithin(original, longestText) || !isRecord(translations)) return null;

  const line = { id, original, receivedAt, translated: false, unavailable: false };
  if (!language) return { ...line, text: original };
  // `Object.hasOwn` keeps inherited properties of the payload's object from passing as
  // translations.
  const translated = Object.hasOwn(translations, language) ? translations[language] : undefined;
  if (isTextWithin(translated, longestTranslation) && translated.trim()) {
    return { ...line, text: translated, translated: language !== status.sourceLanguage };
  }
  // A missing translation is reported only if the message names the language in a well-formed
  // list. Otherwise the result is null, since the translation may still come in a later message
  // with the same id.
  const isKnownToMiss =
    Array.isArray(missing) &&
    missing.length <= mostLanguages &&
    missing.every(isSupportedUiLanguage) &&
    missing.includes(language);
  return isKnownToMiss ? { ...line, text: '', unavailable: true } : null;
}

/** A line that comes again takes its own place. */
export const appendLiveCaptionSegment = (
  shown: readonly LiveCaptionSegment[],
  next: LiveCaptionSegment,
): readonly LiveCaptionSegment[] =>
  [...shown.filter(({ id, receivedAt }) => id !== next.id && next.receivedAt - receivedAt < lifetime), next].slice(
    -mostShown,
  );

const isTextWithin = (value: unknown, longest: number): value is string =>
  typeof value === 'string' && value.length > 0 && value.length <= longest;
