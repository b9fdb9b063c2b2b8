/**
 * An English text object with no entries, typed as empty.
 */
export const messaging = {} as const;
