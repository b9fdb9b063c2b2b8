/**
 * Exports an empty, readonly set of English strings, with no keys.
 */
export const live = {} as const;
