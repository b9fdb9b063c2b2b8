import { hasControlCharacter, isText } from '../exchanges/reader.ts';
import { serviceDomain } from '../serviceDomain.ts';
import { isAuthLink } from './authLink.ts';
import { isResourceLink } from './resourceLink.ts';

export type DesktopDeepLink =
  /** "focus" only brings the main window forward; "renderer" also hands the link to its page. */
  { ok: true; kind: 'renderer' | 'focus'; url: string } | { ok: false; reason: 'DEEP_LINK_UNSUPPORTED' };

const refused: DesktopDeepLink = Object.freeze({ ok: false, reason: 'DEEP_LINK_UNSUPPORTED' });

/** Neither a user nor a port can appear in the authority. */
const envelope = /^(?:zuvan|https):\/\/[^/?@:#]+(?:[/?]|$)/i;
/** "%25" would decode to another escape. Dot segments would move the path. */
const trick = /[\s\\#]|%25|\/(?:\.|%2e){1,2}(?:[/?]|$)/i;
const publicHandle = /^@(?=.{3,24}$)[a-z\d]+(?:[._][a-z\d]+)*$/;

/** Tells whether the application serves a link of this shape. Who may open what is decided later. */
export function parseDesktopDeepLink(value: unknown): DesktopDeepLink {
  if (!isText(value, 2048) || !envelope.test(value) || trick.test(value) || hasControlCharacter(value)) return refused;
  if (decode(value) === null) return refused;
  const url = URL.parse(value);
  if (!url || url.username || url.password || url.port) return refused;
  const segments =
    url.pathname === '' || url.pathname === '/' ? [] : url.pathname.slice(1).replace(/\/$/, '').split('/');
  if (segments.includes('')) return refused;

  if (url.protocol === 'https:') return isPublicProfile(url, segments) ? accepted('renderer', url) : refused;
  if (url.host !== 'auth') return isResourceLink(url, segments) ? accepted('renderer', url) : refused;
  if (segments.length !== 1) return refused;
  if (segments[0] === 'open') return url.search ? refused : accepted('focus', url);
  return isAuthLink(segments[0]!, url.searchParams) ? accepted('renderer', url) : refused;
}

export const isSafeDeepLink = (value: unknown): value is string => parseDesktopDeepLink(value).ok;

const accepted = (kind: 'renderer' | 'focus', { href }: URL): DesktopDeepLink => ({ ok: true, kind, url: href });

function isPublicProfile({ hostname, search }: URL, segments: string[]): boolean {
  const isService = hostname === serviceDomain || hostname === `www.${serviceDomain}`;
  const [handle = ''] = segments;
  return (
    isService && !search && segments.length === 1 && handle.startsWith('@') && publicHandle.test(decode(handle) ?? '')
  );
}

function decode(text: string): string | null {
  try {
    return decodeURIComponent(text);
  } catch {
    return null;
  }
}
