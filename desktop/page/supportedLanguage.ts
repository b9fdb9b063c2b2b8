import { SUPPORTED_UI_LANGUAGES } from '../contract/languages.ts';

const languages: readonly string[] = SUPPORTED_UI_LANGUAGES;

/** "PT_br" gives "pt"; whatever the application doesn't speak gives nothing. */
export function supportedLanguage(tag: unknown): string | undefined {
  const [language = ''] = typeof tag === 'string' ? tag.trim().toLowerCase().split(/[-_]/) : [];
  return languages.includes(language) ? language : undefined;
}
