import { toHex } from './hexDigits.ts';

/** SHA-256, written in hexadecimal digits. */
export const digestBytes = async (bytes: BufferSource): Promise<string> =>
  toHex(new Uint8Array(await crypto.subtle.digest('SHA-256', bytes)));

/** The same of a text in UTF-8. */
export const digestText = (text: string): Promise<string> => digestBytes(new TextEncoder().encode(text));
