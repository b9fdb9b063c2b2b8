/*
 * Reads web addresses of the service by asking one reader after another. Null means "not mine" and
 * passes the address on; the first result, even a refusal, ends the search. `readAuthAddress`
 * comes last and answers in every case, so it also refuses whatever nobody knew. Most readers
 * accept with an address they build anew, while those for sign-ins keep the one that came, because
 * the rules there depend on its origin and query.
 */
import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import { accountLinks, isApprovedServiceUrl, serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { buildPublicUrl, parseCanonicalPublicAddress } from '#core/identifiers/publicAddress.ts';
import { isSyntacticallyValidSlug } from '#core/identifiers/publicIdentifier.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { buildBusinessLinkPath, parseBusinessLinkPath } from '../businessLinkRoutes.ts';
import { accept, type DeepLinkParseResult, refuse } from '../deepLink.ts';
import { parsePostLinkTarget } from '../postLinkTarget.ts';
import { teamPath, writeTeamInvitation } from '../teamInvitationLink.ts';
import { isRouteSegment } from './matchPath.ts';
import { readAuthCallback, readMailLink } from './signInLinks.ts';

const unsupported = refuse('UNSUPPORTED_DEEP_LINK_PROTOCOL');

/** Reads the service's own web addresses. */
export function parseWebLink(url: URL): DeepLinkParseResult {
  const isWeb = url.protocol === 'http:' || url.protocol === 'https:';
  if (!isWeb || url.username || url.password) return unsupported;
  return (
    readPost(url) ??
    readSharedPage(url) ??
    readTeamInvitation(url) ??
    readBusinessPage(url) ??
    readPublicAddress(url) ??
    readAuthAddress(url)
  );
}

function readPost({ href }: URL): DeepLinkParseResult | null {
  const post = parsePostLinkTarget(href);
  // Posts without a slug are left to the readers that follow.
  return post && 'slug' in post ? accept(post.canonicalUrl, { type: 'publicPost', url: post.canonicalUrl }) : null;
}

/** Clips, live streams, communities, events and invitations have an address of their own for sharing. */
function readSharedPage({ origin, pathname }: URL): DeepLinkParseResult | null {
  // Without a match `kind` is undefined and no case below applies, so the answer is null. Query
  // and fragment aren't looked at and don't get into `url`.
  const [, kind, name = ''] = /^\/(clip|live-now|c|events|invite)\/([^/]+)$/.exec(pathname) ?? [];
  const url = `${serviceWebOrigin}/${kind}/${name}`;
  if (origin !== serviceWebOrigin) return null;
  if (kind === 'clip' && isUuid(name)) return accept(url, { type: 'clips', clipId: name });
  if (kind === 'live-now' && isUuid(name)) return accept(url, { type: 'liveNow', liveSessionId: name });
  if (kind === 'events' && isUuid(name)) return accept(url, { type: 'event', eventId: name });
  if (kind === 'c' && isSyntacticallyValidSlug(name))
    return accept(url, { type: 'publicAddress', communitySlug: name });
  return kind === 'invite' && isRouteSegment(name) ? accept(url, { type: 'invite', code: name }) : null;
}

function readTeamInvitation({ origin, pathname, searchParams }: URL): DeepLinkParseResult | null {
  if (origin !== serviceWebOrigin || pathname !== teamPath) return null;
  const invitationId = searchParams.get('team_invitation');
  // A missing or broken id still opens the team page, just without an invitation.
  if (!isUuid(invitationId)) return accept(serviceWebOrigin + teamPath, { type: 'businessTeam' });
  const invitation = { invitationId, locale: searchParams.get('locale') ?? 'en' };
  return accept(writeTeamInvitation(invitation), { type: 'businessTeam', invitation });
}

function readBusinessPage({ origin, pathname, search, hash }: URL): DeepLinkParseResult | null {
  // The short address that businesses give away. With a reference it is counted where it leads: on the web.
  const path = search ? pathname : pathname.replace(/^\/b\//, '/business/@');
  const target = origin === serviceWebOrigin && !hash ? parseBusinessLinkPath(path, search) : null;
  return target && accept(serviceWebOrigin + buildBusinessLinkPath(target), { type: 'business', target });
}

function readPublicAddress({ href, searchParams }: URL): DeepLinkParseResult | null {
  const address = parseCanonicalPublicAddress(href);
  if (!address) return null;
  const url = buildPublicUrl(address);
  if (address.kind === 'profile') {
    const tab = searchParams.get('tab');
    // An empty `tab=` is left out like a missing one.
    return accept(url, { type: 'profile', username: address.handle, ...(tab && { tab }) });
  }
  // Without this `kind` would be spread into the action along with the slugs.
  const { kind: _, ...slugs } = address;
  return accept(url, { type: 'publicAddress', ...slugs });
}

/** The way back from a provider or a mail, where it leads to a page and not to the application itself. */
function readAuthAddress(url: URL): DeepLinkParseResult {
  if (url.hash) return unsupported;
  const isOwnPage = isWebRuntime() && url.origin === location.origin;
  // A copy, because deleting `app` below would otherwise change the caller's URL.
  const link = new URL(url);
  // `app=1` is what the link service leaves in the page's address. It has to go before the readers
  // below, which refuse parameters they don't know. Given twice it joins to `1,1` and is refused.
  if (isOwnPage && link.searchParams.has('app')) {
    if (link.searchParams.getAll('app').join() !== '1') return refuse('INVALID_AUTH_CALLBACK');
    link.searchParams.delete('app');
  }
  // `/auth/callback/` counts as `/auth/callback`.
  const path = link.pathname.replace(/\/+$/, '');
  const isService = isApprovedServiceUrl(link.href);
  // Deeper paths such as `/x/auth/callback` count only at an approved address. The plain path
  // counts anywhere, so that a foreign origin is refused as a bad callback.
  if (path === '/auth/callback' || (isService && path.endsWith('/auth/callback'))) {
    return isService || isOwnPage ? readAuthCallback(link) : refuse('INVALID_AUTH_CALLBACK');
  }
  const [, action] = /^\/auth\/(reset-password|verify-email)$/.exec(path) ?? [];
  // Mail proofs are taken only from the page itself, the two known origins or a local port.
  const mayCarryMail =
    isOwnPage || [serviceWebOrigin, accountLinks.appOrigin].includes(link.origin) || isLoopback(link);
  if (!mayCarryMail || (action !== 'reset-password' && action !== 'verify-email')) return unsupported;
  return readMailLink(link, action, link.href);
}

/** An installed application may wait for the browser at a port of its own. */
const isLoopback = ({ protocol, hostname, port }: URL) =>
  !isWebRuntime() && protocol === 'http:' && hostname === '127.0.0.1' && port !== '';
