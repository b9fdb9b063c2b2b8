const pile = /(\p{Mn}{3})\p{Mn}+/gu;

/**
 * Leaves each letter three accents and other marks at most, as many as languages put there. Piles of them would climb over
 * whatever stands above and below.
 */
export const limitMarks = (text: string): string => text.replace(pile, '$1');
