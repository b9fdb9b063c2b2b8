import type { UiLanguageCode } from '#contract/languages.ts';
import { createTranslator } from './createTranslator.ts';

/** "Replies: 12", with the blank that French puts before the colon. */
export const joinLabel = (label: string, value: string | number, locale: UiLanguageCode): string =>
  createTranslator('common', locale)('format.labelled', { label, value });
