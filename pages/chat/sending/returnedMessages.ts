import { kept } from '#shell/kernel/kept.ts';

/** When their writer could take the words of refused messages from a notice, by `clientMessageId`. */
export const returnedMessages = kept('returnedMessages', () => new Map<string, number>());
