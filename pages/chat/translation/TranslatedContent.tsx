import type { ReactNode } from 'react';
import type { TranslationScope } from './contentTranslationService.ts';

interface TranslatedContentProps {
  scope: TranslationScope;
  /** The id of the message or post. */
  sourceId: string;
  /** When the text was last changed. */
  revision?: string | undefined;
  originalText: string;
  /** Only what has been sent can be translated. */
  eligible?: boolean | undefined;
  /** Draws the text, either the original or its translation. */
  children: (text: string) => ReactNode;
}

/** Shows a text in the reader's language, if they want that, once it comes into view. */
export declare function TranslatedContent(props: TranslatedContentProps): ReactNode;
