import { useCallback, useState } from 'react';
import type { Declaration } from '../categoryAiSetupService.ts';

const nothing: Declaration = {
  brandName: '',
  industry: '',
  businessDescription: '',
  productsOrServices: '',
  countryCode: null,
};

interface SuggestedCategory {
  readonly id: string;
  readonly label: string;
  readonly slug: string;
  readonly reason: string;
  readonly isChosen: boolean;
}

/** What somebody has made of the categories that were suggested. */
export interface SuggestionChoice {
  /** Names what was suggested. */
  readonly of: string;
  readonly rows: readonly SuggestedCategory[];
}

/**
 * What a business has written about itself to be suggested categories, and what it makes of those. Both outlive their
 * dialogs: whoever closes one by accident, or calls a request back, doesn't want to write all of it anew.
 */
export function useDeclaration() {
  const [{ said, isSent }, set] = useState({ said: nothing, isSent: false });
  const [choice, choose] = useState<SuggestionChoice>();
  const { countryCode: _, ...words } = said;
  return {
    said,
    say: (changes: Partial<Declaration>) => set(last => ({ said: { ...last.said, ...changes }, isSent: false })),
    markSent: useCallback(() => set(last => ({ ...last, isSent: true })), []),
    choice,
    choose,
    /** It would be lost with the page. */
    isDirty: !isSent && Object.values(words).some(text => text.trim() !== ''),
  };
}

export type DeclarationDraft = ReturnType<typeof useDeclaration>;
