import { fallbackChannel } from '#communities/joined/fallbackCommunity.ts';
import type { Selection } from '#communities/joined/selection.ts';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { inspectPublicIdentifier } from '#core/identifiers/publicIdentifier.ts';
import { buildBusinessLinkPath } from '../links/businessLinkRoutes.ts';
import { isSignInLink, type PlaceLink } from '../links/deepLink.ts';
import { parseDeepLink } from '../links/parseDeepLink.ts';
import type { Place } from './places.ts';
import type { ViewName } from './views.ts';

/** In a browser: the path of a view, and which details stand in its query. Links give the others their addresses. */
const routes: { readonly [Name in ViewName]?: readonly [path: string, ...details: string[]] } = {
  mentionFeed: ['/feed', 'surface'],
  savedMessages: ['/feed/bookmarks'],
  communityHub: ['/communities'],
  discovery: ['/discover', 'query'],
  directMessages: ['/messages', 'conversationId', 'groupId', 'userId'],
  friends: ['/friends', 'tab'],
  profile: ['/profile'],
  events: ['/events', 'eventId', 'createEvent'],
  clips: ['/clips', 'clipId'],
  live: ['/live', 'liveSessionId', 'replayId', 'sourceClipId', 'studioSessionId', 'goLive'],
  support: ['/help', 'source', 'topic'],
  businessOwner: ['/business/dashboard'],
  rootPanel: ['/root'],
  demoRootPanel: ['/root/demo'],
  adminPanel: ['/admin'],
};

/** Null when the address in sight should stay. */
export function writeAddress(place: Place, { community, channel }: Selection): string | null {
  const inCommunity = `/community/${community.id}`;
  switch (place.view) {
    case 'notFound':
      return null;
    case 'communityHome':
      return `/community/${place.communityId}`;
    case 'radioCommunity':
    case 'podcastCommunity':
      return inCommunity;
    case 'community':
      if (channel.id === fallbackChannel.id) return inCommunity;
      return `${inCommunity}/channel/${channel.id}${place.messageId ? `/message/${place.messageId}` : ''}`;
    case 'businessProfile':
    case 'businessProduct':
      return buildBusinessLinkPath(place.target);
    case 'profile': {
      const username = place.member?.username ?? place.username;
      return username ? `/@${username}` : place.userId ? `/user/${place.userId}` : '/profile';
    }
  }
  if (place.view === 'mentionFeed' && place.publicPostUrl) return new URL(place.publicPostUrl).pathname;
  const [path, ...names] = routes[place.view] ?? ['/'];
  const details = Object.entries(place).filter(([name]) => names.includes(name));
  const query = new URLSearchParams(details.map(([name, value]) => [name, String(value)]));
  return query.size ? `${path}?${query}` : path;
}

/** The place or the link that an address stands for. Null for none, such as the bare start page. */
export function readAddress(address: string): Place | PlaceLink | null {
  const { pathname, searchParams } = new URL(address, serviceWebOrigin);
  const route = Object.entries(routes).find(([, [path]]) => path === pathname);
  if (route) {
    const [view, [, ...names]] = route;
    const details = [...searchParams].filter(([name]) => names.includes(name));
    return { view, ...Object.fromEntries(details.map(([name, value]) => [name, value === 'true' || value])) } as Place;
  }
  for (const link of [serviceWebOrigin + address, `zuvan:/${address}`]) {
    const result = parseDeepLink(link);
    if (result.ok && !isSignInLink(result.action)) return result.action;
  }
  return null;
}

/** What an installed application's window was opened for. */
export function readWindowPlace(query: URLSearchParams): Place | null {
  if (query.get('zuvan-view') === 'admin') return { view: 'adminPanel' };
  const { valid, normalized } = inspectPublicIdentifier(query.get('zuvan-profile') ?? '');
  return valid ? { view: 'profile', username: normalized } : null;
}
