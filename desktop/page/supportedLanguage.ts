import type { UiLanguageCode } from '../contract/bridge.ts';

const languages: readonly string[] = [
  'en',
  'tr',
  'de',
  'fr',
  'es',
  'it',
  'pt',
  'nl',
  'pl',
  'ru',
] satisfies UiLanguageCode[];

/** "PT_br" gives "pt"; whatever the application doesn't speak gives nothing. */
export function supportedLanguage(tag: unknown): string | undefined {
  const [language = ''] = typeof tag === 'string' ? tag.trim().toLowerCase().split(/[-_]/) : [];
  return languages.includes(language) ? language : undefined;
}
