import { type DeepLinkParseResult, refuse } from './deepLink.ts';
import { parseSchemeLink } from './grammar/schemeLinks.ts';
import { parseWebLink } from './grammar/webLinks.ts';

/** As long as the host lets one be. */
const longest = 2_048;

/** Reads a `zuvan://` link or a web address of the service. What the person may open is decided later. */
export function parseDeepLink(link: string): DeepLinkParseResult {
  const text = link.trim();
  const url = text.length <= longest ? URL.parse(text) : null;
  if (!url) return refuse('INVALID_DEEP_LINK');
  return url.protocol === 'zuvan:' ? parseSchemeLink(url) : parseWebLink(url);
}
