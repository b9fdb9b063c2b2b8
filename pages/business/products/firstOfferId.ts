/**
 * The id of the first offer for a product, or for one of its variants. Two people who begin it at once get the same: with
 * two offers, nobody could tell what it costs.
 */
export const firstOfferId = (of: string): string => of.slice(0, -12) + [...of.slice(-12)].reverse().join('');
