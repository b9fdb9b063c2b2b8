import type { UiLanguageCode } from '#contract/languages.ts';

const files = import.meta.glob<Record<string, unknown>>(['./*/{*,running/*}.ts', '!./en/**']);

/** The catalogues of another language by name. Apart from the store, as most people never need the long list. */
export async function loadTranslation(locale: UiLanguageCode): Promise<Record<string, unknown>> {
  const ofLanguage = Object.keys(files).filter(path => path.startsWith(`./${locale}/`));
  return Object.assign({}, ...(await Promise.all(ofLanguage.map(path => files[path]?.()))));
}
