import { supportedLanguage } from './supportedLanguage.ts';

export interface AccountBrowser {
  /** Reads the page's storage. Fails where the browser refuses it. */
  read(key: string): string | null;
  language: string;
  prefersLight: boolean;
}

/** The theme and language of a document that keeps them in the account's own keys. It is dark unless told otherwise. */
export function accountAppearance({ read, language, prefersLight }: AccountBrowser) {
  let lang = supportedLanguage(language) ?? 'en';
  try {
    lang = supportedLanguage(read('zuvan.account.locale')) ?? lang;
    const stored = read('zuvan.account.theme_mode');
    const themeMode = stored === 'light' || stored === 'dark' ? stored : 'system';
    return { lang, theme: themeMode === 'system' ? (prefersLight ? 'light' : 'dark') : themeMode, themeMode };
  } catch {
    return { lang, theme: 'dark' };
  }
}
