import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { type Checked, refuse } from './checked.ts';
import { looksSecret } from './textRules.ts';

export const linkParts = ['source', 'medium', 'campaign', 'content'] as const;
export type LinkParts = Readonly<Record<(typeof linkParts)[number], string>>;

/** Whoever opens a link sends its words to everybody who counts visits, so they may name nobody. */
const personal =
  /(?:^|[-_])(?:(?:user|account)[-_]?id|email|e[-_]?posta|phone|telefon|token|password|secret)(?:$|[-_])/;

/** The address of the service with words that tell where its visitors come from. */
export function buildUtm(parts: LinkParts): Checked<string> {
  const link = new URL(`${serviceWebOrigin}/`);
  for (const part of linkParts) {
    if (parts[part].length > 80 || looksSecret(parts[part])) return refuse('linkLength');
    const word = parts[part].trim().toLowerCase().replaceAll(/\s+/g, '-');
    if (!word && part === 'content') continue;
    if (!/^[a-z\d]+(?:[-_][a-z\d]+)*$/.test(word) || personal.test(word)) return refuse('linkSyntax');
    link.searchParams.set(`utm_${part}`, word);
  }
  return { ok: true, data: link.href };
}
