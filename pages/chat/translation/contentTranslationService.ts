import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';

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
