import { isUuid } from '#core/values/isUuid.ts';
import { parseBusinessLinkPath } from '../businessLinkRoutes.ts';
import { accept, type DeepLinkAction, type DeepLinkParseResult, refuse } from '../deepLink.ts';
import { isRouteSegment, matchPath, type PathIds } from './matchPath.ts';
import { readMeetingLink } from './meetingLinks.ts';
import { readAuthCallback, readMailLink, readSessionLink } from './signInLinks.ts';

const unsupported = refuse('UNSUPPORTED_DEEP_LINK_ROUTE');

/** Reads `zuvan://` links. */
export function parseSchemeLink(url: URL): DeepLinkParseResult {
  if (url.username || url.password) return refuse('INVALID_DEEP_LINK');
  const segments = url.pathname.split('/').filter(Boolean);
  // Compared without the port, so that a business link with a port gets its own refusal. Below,
  // `host` includes the port, and `friends:80` matches no case.
  if (url.hostname === 'business') return readBusinessLink(url);
  switch (url.host) {
    case 'auth':
      return readAuthLink(url, segments.join('/'));
    case 'invite':
      return readInviteLink(segments);
    case 'community':
      return readCommunityLink(segments);
    case 'meeting':
      // Null means that the path leads to no room.
      return readMeetingLink(url, segments) ?? unsupported;
    case 'friends':
      return segments.length ? unsupported : accept('zuvan://friends', { type: 'friends' });
    default:
      // Most kinds are named in the singular, so people write this one like them.
      return url.search || url.hash
        ? unsupported
        : readThing([url.host === 'event' ? 'events' : url.host, ...segments]);
  }
}

function readAuthLink(url: URL, action: string): DeepLinkParseResult {
  switch (action) {
    case 'open':
      return url.search || url.hash ? unsupported : accept('zuvan://auth/open', { type: 'authOpen' });
    case 'callback':
      return readAuthCallback(url);
    case 'session':
      return readSessionLink(url);
    case 'reset-password':
    case 'verify-email':
      // The address passed on has no query, so the proof is found only in the action.
      return readMailLink(url, action, `zuvan://auth/${action}`);
    default:
      return unsupported;
  }
}

function readBusinessLink({ port, pathname, search, hash, href }: URL): DeepLinkParseResult {
  // Put back under `/business`, the path goes through the same parser as the web address.
  const target = port || hash ? null : parseBusinessLinkPath(`/business${pathname}`, search);
  return target ? accept(href, { type: 'business', target }) : refuse('INVALID_BUSINESS_LINK');
}

function readInviteLink([code]: readonly string[]): DeepLinkParseResult {
  if (!isRouteSegment(code)) return refuse('INVALID_INVITE_CODE');
  return accept(`zuvan://invite/${code}`, { type: 'invite', code });
}

function readCommunityLink(segments: readonly string[]): DeepLinkParseResult {
  // Read from left to right, so the reason names the first part that fails: `a/room/b` is a bad
  // channel link, and `a/channel/b/message` a bad message link, because its id is missing.
  const [communityId, channel, channelId, message, messageId] = segments;
  if (!isRouteSegment(communityId)) return refuse('INVALID_COMMUNITY_ID');
  const community = `zuvan://community/${communityId}`;
  if (channel === undefined) return accept(community, { type: 'community', communityId });
  if (channel !== 'channel' || !isRouteSegment(channelId)) return refuse('INVALID_CHANNEL_LINK');
  const place = `${community}/channel/${channelId}`;
  if (message === undefined) return accept(place, { type: 'community', communityId, channelId });
  if (message !== 'message' || !isRouteSegment(messageId)) return refuse('INVALID_MESSAGE_LINK');
  return accept(`${place}/message/${messageId}`, { type: 'community', communityId, channelId, messageId });
}

/**
 * Ties a form to its action. The names in the form become the fields that `toAction` gets, so
 * renaming one there changes the action wherever the ids are spread.
 */
const thing = <Form extends string>(form: Form, toAction: (ids: PathIds<Form>) => DeepLinkAction) => {
  return (path: readonly string[]) => {
    const ids = matchPath(path, form);
    return ids && toAction(ids);
  };
};

/**
 * Each form begins with a different fixed word, so at most one can match and their order doesn't
 * matter.
 */
const things = [
  thing('clips/:clipId', ids => ({ type: 'clips', ...ids })),
  thing('events/:eventId', ids => ({ type: 'event', ...ids })),
  thing('user/:userId', ids => ({ type: 'profileUser', ...ids })),
  thing('profile/:username', ({ username }) => ({ type: 'profile', username: username.toLowerCase() })),
  thing('live-now/:liveSessionId', ids => ({ type: 'liveNow', ...ids })),
  thing('dm/:conversationId', ids => ({ type: 'directMessage', ...ids })),
  thing('radio/:communityId/session/:sessionId', ids => ({ type: 'radio', ...ids })),
  thing('podcast/:communityId/episode/:episodeId', ids => ({ type: 'podcast', ...ids })),
];

/** Only ids of the backend name these. */
const byBackendId = ['clips', 'events', 'user'];

function readThing(written: readonly string[]): DeepLinkParseResult {
  const [route = '', id] = written;
  const hasBackendId = byBackendId.includes(route);
  if (hasBackendId && !isUuid(id)) return unsupported;
  // Uuids mean the same in either case; in small letters, two spellings give one address and one
  // action. Other ids keep their case, since it may matter.
  const path = hasBackendId ? written.map(part => part.toLowerCase()) : written;
  // Forms match only at full length, so `dm/7/more` falls through to the refusal.
  for (const read of things) {
    const action = read(path);
    if (action) return accept(`zuvan://${path.join('/')}`, action);
  }
  return unsupported;
}
