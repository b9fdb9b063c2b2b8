import { kept } from '#shell/kernel/kept.ts';

/**
 * By stream, the id of a gift of which nobody knows whether it has arrived. The next try bears the same, also from a dialog
 * that was closed and opened again: gifts can't be taken back, so nobody may give twice without wanting it.
 */
export const unclearGifts = kept('unclearGifts', () => new Map<string, string>());
