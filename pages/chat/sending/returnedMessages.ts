import { kept } from '#shell/kernel/kept.ts';

/** Refused ones whose words their writer could take from a notice already, by `clientMessageId`. */
export const returnedMessages = kept('returnedMessages', () => new Set<string>());
