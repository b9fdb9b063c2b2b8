import { createSignedUrlCache } from '#chat/files/signedUrlCache.ts';
import { kept } from '#shell/kernel/kept.ts';

/** Where the pictures of channel emojis load from, so that a list that is read again loads none of them twice. */
export const emojiAddresses = kept('emojiAddresses', () => createSignedUrlCache());
