import type { UiLanguageCode } from '#contract/languages.ts';
import { legalTextsDe } from './legalTextsDe.ts';
import { legalTextsEn } from './legalTextsEn.ts';
import { legalTextsEs } from './legalTextsEs.ts';
import { legalTextsFr } from './legalTextsFr.ts';
import { legalTextsIt } from './legalTextsIt.ts';
import { legalTextsNl } from './legalTextsNl.ts';
import { legalTextsPl } from './legalTextsPl.ts';
import { legalTextsPt } from './legalTextsPt.ts';
import { legalTextsRu } from './legalTextsRu.ts';
import { legalTextsTr } from './legalTextsTr.ts';

/** What the documents carry in the reader's own language. How the texts are written stands in `legalMarkdown.ts`. */
export interface LocalizedLegalTexts {
  readonly pledge: string;
  readonly guidelines: string;
  readonly privacy: string;
}

const byLanguage: Readonly<Record<UiLanguageCode, LocalizedLegalTexts>> = {
  de: legalTextsDe,
  en: legalTextsEn,
  es: legalTextsEs,
  fr: legalTextsFr,
  it: legalTextsIt,
  nl: legalTextsNl,
  pl: legalTextsPl,
  pt: legalTextsPt,
  ru: legalTextsRu,
  tr: legalTextsTr,
};

/** Turkish for a language that the interface doesn't speak: it is the one that counts. */
export function getLocalizedLegalTexts(code = 'tr'): { language: string; texts: LocalizedLegalTexts } {
  const [given = ''] = code.toLowerCase().split('-');
  const language = Object.hasOwn(byLanguage, given) ? (given as UiLanguageCode) : 'tr';
  return { language, texts: byLanguage[language] };
}
