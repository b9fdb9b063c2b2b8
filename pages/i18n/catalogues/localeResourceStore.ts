/*
 * Keeps the catalogues of each language in memory, fetches the missing ones and tells subscribers
 * when something has changed. A request is reduced to a language code, answered at once if that
 * language is whole, and otherwise joins the load in flight or starts one. A load races its fetch
 * against a timer; success and failure both raise the language's version, which calls its
 * listeners. Generation numbers keep an older, slower load from overwriting a newer one.
 */
import type { UiLanguageCode } from '#contract/languages.ts';
import { normalizeUiLanguage } from '../languages/uiLanguages.ts';
import type { Catalogue } from './catalogue.ts';
import type { Namespace } from './english.ts';

export interface LocaleLoadResult {
  /**
   * The reduced code, not the value asked for: "de-AT" gives "de".
   */
  readonly locale: UiLanguageCode;
  readonly loaded: boolean;
}

/** Each catalogue by its name. */
type Catalogues = Readonly<Record<string, Catalogue>>;

interface LocaleResources {
  /** What is there from the start. `addEnglish` adds to it. */
  readonly english: Catalogues;
  /** Fetches the catalogues of another language. */
  readonly load: (locale: UiLanguageCode) => Promise<Readonly<Record<string, unknown>>>;
  /**
   * Whole milliseconds from 1 to 60,000; anything else means the default.
   */
  readonly loadTimeoutMs?: number;
}

const defaultLoadTimeoutMs = 4000;

/**
 * Looks only at the outer shape; the entries inside are not checked here.
 */
const isCatalogue = (value: unknown): value is Catalogue =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Holds the catalogues of all languages. A language is installed whole or not at all. */
export function createLocaleResourceStore({ english: first, load, loadTimeoutMs }: LocaleResources) {
  const timeoutMs =
    Number.isInteger(loadTimeoutMs) && loadTimeoutMs! >= 1 && loadTimeoutMs! <= 60_000
      ? loadTimeoutMs
      : defaultLoadTimeoutMs;
  // A copy, so `addEnglish` leaves the caller's object alone. The map below holds this same object
  // and so sees each addition.
  const english: Record<string, Catalogue> = { ...first };
  const catalogues = new Map<UiLanguageCode, Catalogues>([['en', english]]);
  const inFlight = new Map<UiLanguageCode, Promise<LocaleLoadResult>>();
  const generations = new Map<UiLanguageCode, number>();
  const versions = new Map<UiLanguageCode, number>();
  const listeners = new Map<UiLanguageCode, Set<() => void>>();

  // Measured against English as it is now: once `addEnglish` brings a new name, a language
  // installed without it no longer counts as loaded, and the next request fetches it again.
  const isWhole = (found: Readonly<Record<string, unknown>>): found is Catalogues =>
    Object.keys(english).every(name => name in found) && Object.values(found).every(isCatalogue);

  const isLocaleResourcesLoaded = (locale: UiLanguageCode): boolean => isWhole(catalogues.get(locale) ?? {});

  function raiseVersion(locale: UiLanguageCode): void {
    // Raised before the listeners run, so they read the new number.
    versions.set(locale, getLocaleResourceVersion(locale) + 1);
    // Goes through a copy, so a listener may subscribe or unsubscribe without changing this round.
    for (const listener of [...(listeners.get(locale) ?? [])]) {
      try {
        listener();
      } catch {
        // The listeners after a broken one still have to learn of the new texts.
      }
    }
  }

  async function loadLocale(locale: UiLanguageCode): Promise<LocaleLoadResult> {
    const generation = (generations.get(locale) ?? 0) + 1;
    generations.set(locale, generation);
    // True once a later load of the same language has begun.
    const overtaken = () => generations.get(locale) !== generation;
    let failed = false;
    // May run twice for one load, at the time-out and when the late fetch proves unusable;
    // `failed` lets only the first raise the version.
    const fail = () => {
      if (!failed && !overtaken()) {
        failed = true;
        raiseVersion(locale);
      }
      return { locale, loaded: false };
    };

    const install = async (): Promise<LocaleLoadResult> => {
      // A rejected fetch becomes an empty record, which lacks the English names and so takes the
      // same way as an incomplete one.
      const found = await load(locale).catch(() => ({}));
      if (overtaken()) return { locale, loaded: isLocaleResourcesLoaded(locale) };
      if (!isWhole(found)) return fail();
      // Stored before the version is raised, so that listeners already find the texts.
      catalogues.set(locale, found);
      raiseVersion(locale);
      return { locale, loaded: true };
    };

    // The fetches go on after a time-out: a late success is still welcome.
    const { promise: timedOut, resolve } = Promise.withResolvers<LocaleLoadResult>();
    const timer = setTimeout(() => resolve(fail()), timeoutMs);
    try {
      return await Promise.race([install(), timedOut]);
    } finally {
      // A timer left running after a success would call `fail` and raise the version once more.
      clearTimeout(timer);
      // Lets a later request try again after a failure.
      inFlight.delete(locale);
    }
  }

  async function ensureLocaleResources(value: unknown): Promise<LocaleLoadResult> {
    const locale = normalizeUiLanguage(value);
    if (isLocaleResourcesLoaded(locale)) return { locale, loaded: true };
    const loading = inFlight.get(locale) ?? loadLocale(locale);
    // The load awaits before it removes its entry, so this line comes first and leaves no stale
    // promise behind.
    inFlight.set(locale, loading);
    return loading;
  }

  const getLocaleResourceVersion = (locale: UiLanguageCode): number => versions.get(locale) ?? 0;

  function subscribeLocaleResources(locale: UiLanguageCode, listener: () => void): () => void {
    const ofLocale = listeners.get(locale) ?? new Set();
    // A listener added twice for a language is held once, and one unsubscribe removes it.
    listeners.set(locale, ofLocale.add(listener));
    return () => ofLocale.delete(listener);
  }

  return {
    // Raises no version and calls no listener.
    addEnglish: (texts: Catalogues) => void Object.assign(english, texts),
    ensureLocaleResources,
    getNamespaceResource: (locale: UiLanguageCode, namespace: string) => catalogues.get(locale)?.[namespace],
    getFallbackNamespaceResource: (namespace: string): Catalogue | undefined => english[namespace],
    /** The catalogue that holds a text of this key. */
    findNamespace: (key: string) =>
      Object.keys(english).find(name => Object.hasOwn(english[name]!, key)) as Namespace | undefined,
    isLocaleResourcesLoaded,
    getLocaleResourceVersion,
    subscribeLocaleResources,
  };
}
