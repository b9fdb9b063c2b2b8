/**
 * Exports a readonly object without any text entries.
 */
export const zerrik = {} as const;
