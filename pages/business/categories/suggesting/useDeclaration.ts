import { useState } from 'react';
import type { Declaration } from '../categoryAiSetupService.ts';

const nothing: Declaration = {
  brandName: '',
  industry: '',
  businessDescription: '',
  productsOrServices: '',
  countryCode: null,
};

/**
 * What a business has written about itself to be suggested categories. It outlives its dialog: whoever closes that by
 * accident, or calls a request back, doesn't want to write all of it anew.
 */
export function useDeclaration() {
  const [{ said, isSent }, set] = useState({ said: nothing, isSent: false });
  const { countryCode: _, ...words } = said;
  return {
    said,
    say: (changes: Partial<Declaration>) => set(last => ({ said: { ...last.said, ...changes }, isSent: false })),
    markSent: () => set(last => ({ ...last, isSent: true })),
    /** It would be lost with the page. */
    isDirty: !isSent && Object.values(words).some(text => text.trim() !== ''),
  };
}

export type DeclarationDraft = ReturnType<typeof useDeclaration>;
