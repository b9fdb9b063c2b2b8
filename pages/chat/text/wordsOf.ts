/** It stays the same in all languages, as lists and notifications come with it. */
export const wordsForProduct = 'Shared a product.';

/** What a message says in one line. Those without a word share a product. */
export const wordsOf = (body: string | null): string => body || wordsForProduct;
