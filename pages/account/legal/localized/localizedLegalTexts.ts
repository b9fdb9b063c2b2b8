import { legalTextsEn } from './legalTextsEn.ts';
import { legalTextsTr } from './legalTextsTr.ts';

/** What the documents carry in the reader's own language. How the texts are written stands in `legalMarkdown.ts`. */
export interface LocalizedLegalTexts {
  readonly pledge: string;
  readonly guidelines: string;
  readonly privacy: string;
}

const byLanguage: Readonly<Record<string, LocalizedLegalTexts>> = { tr: legalTextsTr, en: legalTextsEn };

/** Turkish where a language has none of its own: it is the one that counts. */
export function getLocalizedLegalTexts(code = 'tr'): { language: string; texts: LocalizedLegalTexts } {
  const [language = ''] = code.toLowerCase().split('-');
  const texts = Object.hasOwn(byLanguage, language) ? byLanguage[language] : undefined;
  return texts ? { language, texts } : { language: 'tr', texts: legalTextsTr };
}
