import { type ExternalLinkTarget, parseExternalLink } from './externalLinks.ts';
import { readInAppLink } from './inAppLink.ts';
import { readMisleadingLabel } from './readMisleadingLabel.ts';
import { splitLinkToken } from './splitLinkToken.ts';

const code = /```.*?(```|$)|`[^`\n]*`/gs;

/** The first address of a text, whose page gets a card unless it is suspicious. */
export function findPreviewableLink(body: string): ExternalLinkTarget | null {
  for (const piece of body.replace(code, ' ').split(/\s+/)) {
    const misleading = readMisleadingLabel(piece);
    if (misleading) return misleading.target;
    const { url } = splitLinkToken(piece);
    const target = url && !readInAppLink(url) ? parseExternalLink(url) : null;
    if (target) return target;
  }
  return null;
}
