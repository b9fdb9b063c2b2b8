/*
 * Asks for translations and makes sure that an answer still fits the reader, their settings and
 * the text when it arrives. `translate` checks the request, reads the sign-in, asks, and checks
 * sign-in and settings again before it looks at the reply; failures come back as codes. Running
 * requests, the pause and the version are shared by all callers, and `invalidate` resets them
 * together. Changes of settings or sign-in lead there only while somebody is subscribed.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import type { UiLanguageCode } from '#contract/languages.ts';
import { followSession, isCurrent, readIdentity } from '#core/backend/requestIdentity.ts';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import type { SettingsDocument } from '#core/settings/settingsDocument.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { createListeners } from '#core/state/listeners.ts';
import type { ReadableStore } from '#core/state/store.ts';
import { unlessEnded } from '#core/state/unlessEnded.ts';
import { kept } from '#shell/kernel/kept.ts';
import { askForTranslation } from './asking/askForTranslation.ts';
import { isTranslationOf, isValidRequest } from './asking/translationForms.ts';

/**
 * The names double as keys of the translation settings, where each has its own switch.
 */
export type TranslationScope = 'directMessages' | 'feed' | 'communities';

export interface TranslationRequest {
  readonly scope: TranslationScope;
  readonly sourceId: string;
  readonly targetLanguage: UiLanguageCode;
  /** When the text was last changed, so that no older text is shown. */
  readonly expectedRevision?: string | undefined;
}

export interface TranslationResult {
  readonly sourceId: string;
  readonly targetLanguage: UiLanguageCode;
  readonly revision: string;
  readonly sourceLanguage: string;
  readonly text: string;
  /** The text already was in the reader's language. */
  readonly unchanged: boolean;
}

export type TranslationAnswer =
  | { readonly ok: true; readonly data: TranslationResult }
  /** Codes that begin with another word than "TRANSLATION" are the service's own. */
  | { readonly ok: false; readonly code: string };

export interface ContentTranslationService {
  /** After the service has said that it can't, everybody waits a minute; `force` asks all the same. */
  translate(request: TranslationRequest, signal?: AbortSignal, force?: boolean): Promise<TranslationAnswer>;
  /** Grows whenever earlier answers no longer count: with another sign-in, and with other settings. */
  getVersion(): number;
  /**
   * The first listener starts the watching of settings and sign-in, the last one to leave ends it.
   */
  subscribe(listener: () => void): () => void;
  invalidate(): void;
}

interface TranslationNeeds {
  getClient(): SupabaseClient | null;
  readonly settings: ReadableStore<SettingsDocument>;
}

/**
 * Milliseconds for the whole round, including the checks of the sign-in before and after the
 * question.
 */
const budget = 20_000;
const pause = 60_000;

const refuse = (code: string): TranslationAnswer => ({ ok: false, code });

export function createContentTranslationService({ getClient, settings }: TranslationNeeds): ContentTranslationService {
  const listeners = createListeners<void>();
  const running = new Set<AbortController>();
  let version = 0;
  let pausedUntil = 0;
  let followers = 0;
  let stopFollowing: (() => void) | undefined;

  // The version grows before the listeners are told, because they read it when called. The pause
  // goes too, so the next question may be sent at once.
  function invalidate() {
    for (const request of running) request.abort();
    pausedUntil = 0;
    version += 1;
    listeners.tell();
  }

  // A string, so that wishes compare by value. Settings that have no part in translation don't
  // change it, and so abort nothing.
  const readWishes = () => {
    const { translationSettings, appearanceSettings } = settings.getSnapshot();
    return JSON.stringify([translationSettings, appearanceSettings.language]);
  };
  function follow(): () => void {
    let wishes = readWishes();
    const stopSettings = settings.subscribe(() => {
      if (readWishes() === wishes) return;
      wishes = readWishes();
      invalidate();
    });
    // Taken once, when the following begins; without a client only the settings are followed.
    const client = getClient();
    const stopSession = client && followSession(client, invalidate);
    return () => {
      stopSettings();
      stopSession?.();
    };
  }
  function mayTranslate(scope: TranslationScope) {
    const { translationSettings } = settings.getSnapshot();
    return translationSettings.enabled && translationSettings[scope];
  }

  return {
    async translate(request, signal, force = false) {
      if (!isValidRequest(request)) return refuse('TRANSLATION_INVALID_INPUT');
      // Remembered so that a change during the waits below is noticed even when nobody is
      // subscribed and nothing gets aborted.
      const wishes = readWishes();
      const isWanted = () => mayTranslate(request.scope) && readWishes() === wishes;
      if (!isWanted()) return refuse('TRANSLATION_DISABLED');
      if (signal?.aborted) return refuse('TRANSLATION_CANCELLED');
      // Comes after the other refusals, so a scope that is switched off is reported as such even
      // during the pause.
      if (Date.now() < pausedUntil && !force) return refuse('TRANSLATION_UNAVAILABLE');

      // One controller per question, apart from the caller's signal and the timeout, so that the
      // catch below can tell who ended it.
      const own = new AbortController();
      const timeout = AbortSignal.timeout(budget);
      const ended = AbortSignal.any([own.signal, timeout, ...(signal ? [signal] : [])]);
      running.add(own);
      try {
        const client = getClient();
        const identity = client && (await unlessEnded(ended, readIdentity(client)));
        if (!identity) return refuse('TRANSLATION_SESSION_CHANGED');
        if (!isWanted()) return refuse('TRANSLATION_DISABLED');
        const reply = await unlessEnded(ended, askForTranslation(identity, request, ended));
        // Checked before the reply is read, so that an answer to an earlier sign-in neither shows
        // nor starts a pause.
        if (!(await unlessEnded(ended, isCurrent(identity)))) return refuse('TRANSLATION_SESSION_CHANGED');
        if (!isWanted()) return refuse('TRANSLATION_DISABLED');
        if ('code' in reply) {
          // Other refusals, such as a reached limit, start no pause.
          if (reply.code === 'TRANSLATION_UNAVAILABLE') pausedUntil = Date.now() + pause;
          return refuse(reply.code);
        }
        if (!isTranslationOf(request, reply.data)) return refuse('TRANSLATION_INVALID_RESPONSE');
        const { expectedRevision: expected } = request;
        // Compared as points in time, since the same moment may be written with 'Z' or with an
        // offset like '+02:00'.
        const isSame = !expected || Date.parse(expected) === Date.parse(reply.data.revision);
        return isSame ? { ok: true, data: reply.data } : refuse('TRANSLATION_SOURCE_CHANGED');
      } catch {
        // Several signals may have fired by now; the caller's counts first, then the timeout. What
        // none of them explains is taken for a network failure.
        if (signal?.aborted) return refuse('TRANSLATION_CANCELLED');
        if (timeout.aborted) return refuse('TRANSLATION_TIMEOUT');
        return refuse(own.signal.aborted ? 'TRANSLATION_SESSION_CHANGED' : 'NETWORK_ERROR');
      } finally {
        running.delete(own);
      }
    },

    getVersion: () => version,
    subscribe(listener) {
      stopFollowing ??= follow();
      followers += 1;
      const remove = listeners.add(listener);
      return () => {
        remove();
        followers -= 1;
        // Once nobody follows, changes would go unseen. Invalidating aborts what still runs and
        // raises the version, so a later subscriber doesn't take up answers from before the gap.
        if (followers) return;
        stopFollowing?.();
        stopFollowing = undefined;
        invalidate();
      };
    },
    invalidate,
  };
}

/**
 * The client is handed over as a function, so each question uses the one that is there at that
 * moment.
 */
export const contentTranslationService = kept('contentTranslationService', () =>
  createContentTranslationService({ getClient: getSupabaseClient, settings: settingsService }),
);
