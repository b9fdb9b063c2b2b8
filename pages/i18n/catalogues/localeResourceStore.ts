import { normalizeUiLanguage, SUPPORTED_UI_LANGUAGES, type UiLanguageCode } from '../languages/uiLanguages.ts';
import type { Catalogue } from './catalogue.ts';
import { NAMESPACES, type Namespace } from './namespaces.ts';

export interface LocaleLoadResult {
  readonly locale: UiLanguageCode;
  readonly loaded: boolean;
}

interface LocaleResources {
  /** The built-in English catalogues by their paths. */
  readonly fallbackModules: Readonly<Record<string, unknown>>;
  /** For the path of every other catalogue what fetches it. */
  readonly loaders: Readonly<Record<string, () => Promise<unknown>>>;
  readonly loadTimeoutMs?: number;
}

const defaultLoadTimeoutMs = 4000;

export const cataloguePath = (locale: UiLanguageCode, namespace: Namespace): string =>
  `./locales/${locale}/${namespace}.json`;

const isCatalogue = (value: unknown): value is Catalogue =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Holds the catalogues of all languages. A language is installed whole or not at all. */
export function createLocaleResourceStore({ fallbackModules, loaders, loadTimeoutMs }: LocaleResources) {
  const timeoutMs =
    Number.isInteger(loadTimeoutMs) && loadTimeoutMs! >= 1 && loadTimeoutMs! <= 60_000
      ? loadTimeoutMs
      : defaultLoadTimeoutMs;
  const catalogues = new Map<UiLanguageCode, Map<Namespace, Catalogue>>(
    SUPPORTED_UI_LANGUAGES.map(locale => [locale, new Map()]),
  );
  const loaded = new Set<UiLanguageCode>();
  const inFlight = new Map<UiLanguageCode, Promise<LocaleLoadResult>>();
  const generations = new Map<UiLanguageCode, number>();
  const versions = new Map<UiLanguageCode, number>();
  const listeners = new Map<UiLanguageCode, Set<() => void>>();

  for (const namespace of NAMESPACES) {
    const catalogue = fallbackModules[cataloguePath('en', namespace)];
    if (isCatalogue(catalogue)) catalogues.get('en')?.set(namespace, catalogue);
  }
  if (catalogues.get('en')?.size === NAMESPACES.length) loaded.add('en');

  function raiseVersion(locale: UiLanguageCode): void {
    versions.set(locale, getLocaleResourceVersion(locale) + 1);
    for (const listener of [...(listeners.get(locale) ?? [])]) {
      try {
        listener();
      } catch {
        // The listeners after a broken one still have to learn of the new texts.
      }
    }
  }

  async function loadCatalogue(locale: UiLanguageCode, namespace: Namespace): Promise<[Namespace, Catalogue]> {
    const load = loaders[cataloguePath(locale, namespace)];
    if (!load) throw new Error('I18N_RESOURCE_UNAVAILABLE');
    const catalogue = await load();
    if (!isCatalogue(catalogue)) throw new Error('I18N_RESOURCE_INVALID');
    return [namespace, catalogue];
  }

  async function loadLocale(locale: UiLanguageCode): Promise<LocaleLoadResult> {
    const generation = (generations.get(locale) ?? 0) + 1;
    generations.set(locale, generation);
    const overtaken = () => generations.get(locale) !== generation;
    let failed = false;
    const fail = () => {
      if (!failed && !overtaken() && !loaded.has(locale)) {
        failed = true;
        raiseVersion(locale);
      }
      return { locale, loaded: false };
    };

    const installed = Promise.allSettled(NAMESPACES.map(namespace => loadCatalogue(locale, namespace))).then(
      results => {
        if (overtaken()) return { locale, loaded: loaded.has(locale) };
        const entries = results.flatMap(result => (result.status === 'fulfilled' ? [result.value] : []));
        if (entries.length < results.length) return fail();
        catalogues.set(locale, new Map(entries));
        loaded.add(locale);
        raiseVersion(locale);
        return { locale, loaded: true };
      },
    );

    // The fetches go on after a time-out: a late success is still welcome.
    const { promise: timedOut, resolve } = Promise.withResolvers<LocaleLoadResult>();
    const timer = setTimeout(() => resolve(fail()), timeoutMs);
    try {
      return await Promise.race([installed, timedOut]);
    } finally {
      clearTimeout(timer);
      inFlight.delete(locale);
    }
  }

  async function ensureLocaleResources(value: unknown): Promise<LocaleLoadResult> {
    const locale = normalizeUiLanguage(value);
    if (loaded.has(locale)) return { locale, loaded: true };
    const load = inFlight.get(locale) ?? loadLocale(locale);
    inFlight.set(locale, load);
    return load;
  }

  const getLocaleResourceVersion = (locale: UiLanguageCode): number => versions.get(locale) ?? 0;

  function subscribeLocaleResources(locale: UiLanguageCode, listener: () => void): () => void {
    const ofLocale = listeners.get(locale) ?? new Set();
    listeners.set(locale, ofLocale.add(listener));
    return () => ofLocale.delete(listener);
  }

  return {
    ensureLocaleResources,
    getNamespaceResource: (locale: UiLanguageCode, namespace: Namespace) => catalogues.get(locale)?.get(namespace),
    getFallbackNamespaceResource: (namespace: Namespace) => catalogues.get('en')?.get(namespace),
    isLocaleResourcesLoaded: (locale: UiLanguageCode) => loaded.has(locale),
    getLocaleResourceVersion,
    subscribeLocaleResources,
  };
}
