import { type ExternalLinkTarget, getDomain, parseExternalLink } from './externalLinks.ts';

export interface MisleadingLabel {
  readonly label: string;
  readonly target: ExternalLinkTarget;
  /** The punctuation behind it. */
  readonly after: string;
}

/** "[bank.example](https://elsewhere.example)", with the punctuation after it. */
const labelled =
  /^\[((?:https?:\/\/)?[\p{L}\p{N}][\p{L}\p{N}.-]*\.\p{L}[\p{L}\p{N}-]*(?:\/[^\]]*)?)\]\((https?:\/\/[^)]+)\)([.,!?;:]*)$/u;

/** A label that names another place than its address. An honest one is no better than the address itself. */
export function readMisleadingLabel(piece: string): MisleadingLabel | null {
  const [, label = '', address = '', after = ''] = labelled.exec(piece) ?? [];
  const target = parseExternalLink(address);
  const named = target && URL.parse(/^https?:/i.test(label) ? label : `https://${label}`);
  if (!named || (!target.suspicious && getDomain(named.hostname) === target.domain)) return null;
  return { label, target: { ...target, suspicious: true }, after };
}
