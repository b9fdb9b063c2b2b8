import { normalizeExternalUrl } from '#contract/links/externalUrl.ts';
import { cutText } from '#core/values/cutText.ts';
import { isDeceptiveHost } from './judging/isDeceptiveHost.ts';

/** An address that leads out of the application. */
export interface ExternalLinkTarget {
  readonly url: string;
  /** The address as people see it. */
  readonly displayUrl: string;
  /** Without "www.". */
  readonly domain: string;
  /** It may lead elsewhere than it looks: whoever follows it is asked first. */
  readonly suspicious: boolean;
}

const longestShown = 64;
/** They turn round what follows, so that an address ends otherwise than people read it. */
const directionMark = /[\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069]/;

/** Null for everything that is no web address, or one that the person's browser must not be sent to. */
export function parseExternalLink(address: string): ExternalLinkTarget | null {
  const written = address.trim();
  const url = normalizeExternalUrl(written);
  if (!url) return null;
  const { hostname } = new URL(url);
  const shown = written.replace(/^https?:\/\//i, '').replace(/\/$/, '');
  return {
    url,
    displayUrl: shown.length > longestShown ? `${cutText(shown, longestShown)}…` : shown,
    domain: getDomain(hostname),
    suspicious: isDeceptiveHost(written, hostname) || directionMark.test(written),
  };
}

export const getDomain = (hostname: string): string => hostname.replace(/^www\./, '').replace(/\.$/, '');
