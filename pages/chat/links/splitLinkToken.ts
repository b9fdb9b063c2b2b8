import { LinkifyIt } from 'linkify-it';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';

/** A piece of text without blanks: an address, and what stands around it. */
export interface LinkToken {
  readonly before: string;
  /** As written; empty when the piece holds none. */
  readonly url: string;
  readonly after: string;
}

// Without a scheme only the service's own host is an address: "README.md" is none.
const finder = new LinkifyIt({ fuzzyEmail: false, urlAuth: true });
for (const scheme of ['ftp:', 'mailto:', '//']) finder.add(scheme, null);
finder.add('zuvan:', {
  validate: (text, start) => /^\/\/[\w./?=&%-]*[\w/-]/.exec(text.slice(start))?.[0].length ?? 0,
});

const ownHost = new URL(serviceWebOrigin).host.replaceAll('.', '\\.');
const ownAddress = new RegExp(`(?<![\\w./@-])(?:www\\.)?${ownHost}/`, 'i');

export function splitLinkToken(piece: string): LinkToken {
  const text = piece.replace(/[.,!?;:…]+$/, '');
  const [start, end] = findAddress(text) ?? [piece.length, piece.length];
  return { before: piece.slice(0, start), url: piece.slice(start, end), after: piece.slice(end) };
}

function findAddress(text: string): [start: number, end: number] | undefined {
  const [found] = finder.match(text) ?? [];
  if (found) return [found.index, found.lastIndex];
  const own = ownAddress.exec(text);
  const scheme = 'https://';
  const length = own && finder.matchAtStart(scheme + text.slice(own.index))?.lastIndex;
  return own && length ? [own.index, own.index + length - scheme.length] : undefined;
}

/** Quick, for the many texts without any. */
export const mayHoldLink = (text: string): boolean => text.includes('://') || ownAddress.test(text);
