/*
 * Draws a text through its child function, as written or translated. The outer component decides
 * from the settings and the text whether a translation is wanted at all; the inner one waits until
 * the text is near the view, asks the translation service and keeps the answer together with a key
 * of everything that was asked. An answer counts only while its key is the current one, so an
 * edit, another target language or a new service version brings back the original until a new
 * answer is there.
 */
import { type ReactNode, useEffect, useRef, useState, useSyncExternalStore } from 'react';
import type { UiLanguageCode } from '#contract/languages.ts';
import { useRetryWhenBack } from '#core/network/useRetryWhenBack.ts';
import { resolveTranslationTargetLanguage } from '#core/settings/settingsDocument.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { useNearView } from '#ui/lists/useNearView.ts';
import {
  contentTranslationService,
  type TranslationAnswer,
  type TranslationScope,
} from './contentTranslationService.ts';
import { translationCopy } from './translationCopy.ts';
import './TranslatedContent.css';

interface TranslatedContentProps {
  /**
   * Also names the switch in the translation settings that must be on for this kind of text.
   */
  scope: TranslationScope;
  /** The id of the message or post. */
  sourceId: string;
  /** When the text was last changed. */
  revision?: string | undefined;
  originalText: string;
  /** Only what has been sent can be translated. */
  eligible?: boolean | undefined;
  /** Draws the text, either the original or its translation. */
  children: (text: string) => ReactNode;
}

/** Shows a text in the reader's language, if they want that, once it comes into view. */
export function TranslatedContent({ eligible = true, ...content }: TranslatedContentProps) {
  const { scope, originalText, children } = content;
  // Null stands for "not wanted", either because translation is off altogether or because it is
  // off for this scope.
  const target = useStoreValue(settingsService, ({ translationSettings, appearanceSettings }) =>
    translationSettings.enabled && translationSettings[scope]
      ? resolveTranslationTargetLanguage(translationSettings, appearanceSettings.language)
      : null,
  );
  // Returns before the inner component is mounted, so a text that needs no translation gets no
  // wrapper, no subscription and no request.
  if (!eligible || !target || !originalText.trim()) return children(originalText);
  return <Translation {...content} target={target} />;
}

const preloadMargin = 80;
/** Nothing that the reader could do anything about. */
const silentCodes = [
  'TRANSLATION_CANCELLED',
  'TRANSLATION_SESSION_CHANGED',
  'TRANSLATION_DISABLED',
  'TRANSLATION_INVALID_INPUT',
];
/** Without a connection nobody can tell either who asks. */
const lostCodes = ['NETWORK_ERROR', 'TRANSLATION_TIMEOUT', 'TRANSLATION_SESSION_CHANGED'];
/**
 * A code that is neither here nor silent, such as TRANSLATION_SOURCE_CHANGED, gets the general
 * 'error' wording.
 */
const reasons = new Map<string, 'limitReached' | 'fairUseReached' | 'unavailable'>([
  ['TRANSLATION_LIMIT_REACHED', 'limitReached'],
  ['FAIR_USE_LIMIT_REACHED', 'fairUseReached'],
  ['TECHNICAL_ABUSE_HOLD', 'fairUseReached'],
  ['TRANSLATION_UNAVAILABLE', 'unavailable'],
  ['TRANSLATION_PROVIDER_NOT_CONFIGURED', 'unavailable'],
]);

interface TranslationProps extends Omit<TranslatedContentProps, 'eligible'> {
  target: UiLanguageCode;
}

function Translation({ scope, sourceId, revision, originalText, target, children }: TranslationProps) {
  const locale = useLocale();
  const { subscribe, getVersion, translate } = useShell().use(contentTranslationService);
  const copy = (key: Parameters<typeof translationCopy>[0]) => translationCopy(key, locale);
  // Subscribing also makes the service watch settings and sign-in. A new version changes the key
  // below, and with it the question is asked again.
  const version = useSyncExternalStore(subscribe, getVersion);
  const place = useRef<HTMLDivElement>(null);
  const isNear = useNearView(place, { margin: preloadMargin, once: true });
  // An object and not a bare boolean: each retry sets a new one, so the effect runs again even
  // when two retries in a row are both forced.
  const [attempt, setAttempt] = useState({ isForced: false });
  const [answer, setAnswer] = useState<{ readonly key: string; readonly found: TranslationAnswer }>();
  const [keyOfOriginal, setKeyOfOriginal] = useState<string>();
  /** Whatever changes one of these asks anew, and shows the translation again. */
  const key = JSON.stringify([scope, sourceId, revision, originalText, target, version]);
  // Compared while rendering, so an outdated answer is gone at once and not only after the effect
  // has run.
  const found = answer?.key === key ? answer.found : undefined;

  // biome-ignore lint/correctness/useExhaustiveDependencies: the key stands for all that is asked
  useEffect(() => {
    if (!isNear) return undefined;
    const ending = new AbortController();
    const request = { scope, sourceId, targetLanguage: target, expectedRevision: revision };
    void translate(request, ending.signal, attempt.isForced).then(result => {
      // A late result of an ended question must not replace a newer answer: its old key would not
      // match, and the waiting note would stay.
      if (!ending.signal.aborted) setAnswer({ key, found: result });
    });
    return () => ending.abort();
  }, [key, isNear, attempt]);

  function askAgain(isForced: boolean): void {
    // The key stays the same on a retry, so without this the old failure would remain on screen
    // while the new question runs.
    setAnswer(undefined);
    setAttempt({ isForced });
  }
  // Asks without force, so the service's minute of rest still holds. Failures outside lostCodes
  // are left for the reader to retry.
  useRetryWhenBack(() => found?.ok === false && lostCodes.includes(found.code) && askAgain(false));

  // An unchanged reply counts as no translation, so neither label nor button appears under a text
  // already in the reader's language.
  const translated = found?.ok && !found.data.unchanged ? found.data.text : undefined;
  // The wish for the original is bound to the key. Once the key changes it no longer matches, and
  // a new translation is shown first.
  const isOriginal = translated === undefined || keyOfOriginal === key;
  const failure = found?.ok === false && !silentCodes.includes(found.code) ? found.code : undefined;
  const foreign = isOriginal ? {} : { lang: getUiLanguageTag(target), dir: 'auto' };
  // The wrapper is there before anything is asked, because its element is what useNearView
  // watches.
  return (
    <div ref={place} className="chat-translation">
      <div {...foreign}>{children(isOriginal ? originalText : translated)}</div>
      {isNear && !found && <small role="status">{copy('translating')}</small>}
      {translated !== undefined && (
        <p>
          {copy(isOriginal ? 'original' : 'translationLabel')} ·{' '}
          <button
            type="button"
            onClick={event => {
              // Keeps the click from also reaching handlers of whatever surrounds the text.
              event.stopPropagation();
              setKeyOfOriginal(isOriginal ? undefined : key);
            }}
          >
            {copy(isOriginal ? 'showTranslation' : 'showOriginal')}
          </button>
        </p>
      )}
      {failure && (
        <p role="status">
          {copy(reasons.get(failure) ?? 'error')}{' '}
          <button
            type="button"
            onClick={event => {
              event.stopPropagation();
              askAgain(true);
            }}
          >
            {copy('retry')}
          </button>
        </p>
      )}
    </div>
  );
}
