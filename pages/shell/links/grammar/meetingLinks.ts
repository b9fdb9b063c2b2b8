/*
 * Reads links to meeting rooms and their chats. The query is judged first, then the path is tried
 * against whole forms, and what is left is refused with the reason that fits how far the path got.
 * Null leaves the answer to the caller.
 */
import { accept, type DeepLinkParseResult, refuse } from '../deepLink.ts';
import { matchPath } from './matchPath.ts';

const inviteForm = /^[\da-f]{64}$/i;

/** Undefined without an invitation, null for a query that no meeting link may have. */
function readInvite({ searchParams: query, hash }: URL): string | undefined | null {
  const [invite, ...more] = query.getAll('invite');
  // A second invitation or any other parameter spoils the link: `?invite=…&x=1` has size 2 but one
  // invitation.
  if (hash || more.length || query.size > query.getAll('invite').length) return null;
  return invite === undefined || inviteForm.test(invite) ? invite : null;
}

/** Null for paths that lead to no room. */
export function readMeetingLink(url: URL, path: readonly string[]): DeepLinkParseResult | null {
  const inviteToken = readInvite(url);
  if (inviteToken === null) return refuse('INVALID_MEETING_INVITE_LINK');
  // The token stays out of this address and travels only in the action.
  const canonical = `zuvan://meeting/${path.join('/')}`;
  const room =
    matchPath(path, ':communityId/room/:roomId') ??
    matchPath(path, ':communityId/room/:roomId/session/:sessionId') ??
    matchPath(path, ':communityId/channel/:channelId/room/:roomId') ??
    matchPath(path, ':communityId/channel/:channelId/room/:roomId/session/:sessionId');
  if (room) return accept(canonical, { type: 'meeting', ...room, ...(inviteToken && { inviteToken }) });

  // A room was named but what follows fits no form, as in `a/room/b/session`.
  if (matchPath(path.slice(0, 3), ':communityId/room/:roomId')) return refuse('INVALID_MEETING_LINK');
  if (!matchPath(path.slice(0, 5), ':communityId/channel/:channelId/room/:roomId')) return null;
  // Chats take no invitation, not even a well-formed one.
  if (inviteToken) return refuse('INVALID_MEETING_INVITE_LINK');
  const chat =
    matchPath(path, ':communityId/channel/:channelId/room/:roomId/chat') ??
    matchPath(path, ':communityId/channel/:channelId/room/:roomId/chat/message/:messageId') ??
    matchPath(path, ':communityId/channel/:channelId/room/:roomId/session/:sessionId/chat') ??
    matchPath(path, ':communityId/channel/:channelId/room/:roomId/session/:sessionId/chat/message/:messageId');
  return chat ? accept(canonical, { type: 'meetingChat', ...chat }) : refuse('INVALID_MEETING_CHAT_LINK');
}
