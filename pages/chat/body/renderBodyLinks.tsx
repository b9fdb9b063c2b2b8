import { Fragment, type ReactNode } from 'react';
import { getDomain, parseExternalLink } from '../links/externalLinks.ts';
import { readInAppLink } from '../links/inAppLink.ts';
import { mayHoldLink, splitLinkToken } from '../links/splitLinkToken.ts';
import { ExternalLinkChip } from './chips/ExternalLinkChip.tsx';
import { InAppChip } from './chips/InAppChip.tsx';

interface ShownLink {
  readonly before: string;
  readonly chip: ReactNode;
  readonly after: string;
}

/** "[bank.example](https://elsewhere.example)", with the punctuation after it. */
const labelled =
  /^\[((?:https?:\/\/)?[\p{L}\p{N}][\p{L}\p{N}.-]*\.\p{L}[\p{L}\p{N}-]*(?:\/[^\]]*)?)\]\((https?:\/\/[^)]+)\)([.,!?;:]*)$/u;

/** Draws the links of a text; what stands between them goes to `renderPlain` in one piece. */
export function renderBodyLinks(text: string, renderPlain: (text: string, key: string) => ReactNode): ReactNode[] {
  if (!mayHoldLink(text)) return [renderPlain(text, '0')];
  const shown: ReactNode[] = [];
  let plain = '';
  const endPlain = () => {
    if (plain) shown.push(renderPlain(plain, String(shown.length)));
    plain = '';
  };
  for (const piece of text.split(/(\s+)/)) {
    const link = readMisleadingLabel(piece) ?? readLink(piece);
    plain += link ? link.before : piece;
    if (!link) continue;
    endPlain();
    shown.push(<Fragment key={shown.length}>{link.chip}</Fragment>);
    plain = link.after;
  }
  endPlain();
  return shown;
}

function readLink(piece: string): ShownLink | null {
  const { before, url, after } = splitLinkToken(piece);
  if (!url) return null;
  const inApp = readInAppLink(url);
  if (inApp) return { before, chip: <InAppChip url={inApp.url}>{url}</InAppChip>, after };
  const target = parseExternalLink(url);
  return target && { before, chip: <ExternalLinkChip target={target} />, after };
}

/** A label that names another place than its address. An honest one is no better than the address itself. */
function readMisleadingLabel(piece: string): ShownLink | null {
  const [, label = '', address = '', after = ''] = labelled.exec(piece) ?? [];
  const target = parseExternalLink(address);
  const named = target && URL.parse(/^https?:/i.test(label) ? label : `https://${label}`);
  if (!named || (!target.suspicious && getDomain(named.hostname) === target.domain)) return null;
  return { before: '', chip: <ExternalLinkChip target={{ ...target, suspicious: true }} label={label} />, after };
}
