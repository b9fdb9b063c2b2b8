import { Fragment, type ReactNode } from 'react';
import { parseExternalLink } from '../links/externalLinks.ts';
import { readInAppLink } from '../links/inAppLink.ts';
import { readMisleadingLabel } from '../links/readMisleadingLabel.ts';
import { mayHoldLink, splitLinkToken } from '../links/splitLinkToken.ts';
import { ExternalLinkChip } from './chips/ExternalLinkChip.tsx';
import { InAppChip } from './chips/InAppChip.tsx';

interface ShownLink {
  readonly before: string;
  readonly chip: ReactNode;
  readonly after: string;
}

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
    const link = readLabelled(piece) ?? readLink(piece);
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

function readLabelled(piece: string): ShownLink | null {
  const misleading = readMisleadingLabel(piece);
  if (!misleading) return null;
  const { label, target, after } = misleading;
  return { before: '', chip: <ExternalLinkChip target={target} label={label} />, after };
}
