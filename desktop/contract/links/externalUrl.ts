import { hasControlCharacter, isText } from '../exchanges/reader.ts';

const longest = 2048;
const webAddress = /^https?:\/\/[^/?#@]+(?:[/?#]|$)/i;

/** An address that may go to the system's browser, or null. */
export function normalizeExternalUrl(value: unknown): string | null {
  if (!isText(value, longest)) return null;
  const text = value.trim();
  if (!webAddress.test(text) || /[\s\\]/.test(text) || hasControlCharacter(text)) return null;
  const url = URL.parse(text);
  if (!url?.hostname || url.username || url.password || url.href.length > longest) return null;
  return url.href;
}
