/*
 * Checks a link to a message step by step and yields the community, the channel and the place to
 * jump to, or a refusal with a code and a text for the reader. What the page knows is tried first:
 * the ids, the joined communities and the rights to the channel. Only then is the message read
 * from the backend, which tells its author, its true place and its thread. Steps hand on a result
 * with `ok`, and the first refusal ends the way.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { findWorkspaceChannel } from '#communities/joined/workspaceChannels.ts';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { canViewChannel } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { ask } from '#core/backend/ask.ts';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { JumpTarget } from '../messages/jumpTarget.ts';

interface MessageRequest {
  communityId: string;
  channelId: string;
  messageId: string;
  communities: readonly WorkspaceCommunity[];
  currentUserId: string;
  blockedUserIds: readonly string[];
  /** The page's own copy, where it has one. */
  localMessage?: { readonly authorId: string; readonly deletedAt?: string | null | undefined } | undefined;
}

interface FoundMessage {
  readonly community: WorkspaceCommunity;
  readonly channel: WorkspaceChannel;
  /** For a reply in a thread also the message that the thread hangs on. */
  readonly target: JumpTarget;
}

/**
 * The two texts about a channel are the same on purpose of display: just the code tells a private
 * channel from an unknown one.
 */
const refusals = {
  incomplete: failure('MISSING_TARGET', 'This message link is incomplete or invalid.'),
  noId: failure('MISSING_TARGET', 'This message link is invalid.'),
  community: failure('COMMUNITY_UNAVAILABLE', 'This destination is no longer available.'),
  private: failure('NON_MEMBER_PRIVATE', 'This channel is private or no longer accessible.'),
  channel: failure('CHANNEL_UNAVAILABLE', 'This channel is private or no longer accessible.'),
  message: failure('MESSAGE_UNAVAILABLE', 'This message is no longer available.'),
  author: failure('BLOCKED_AUTHOR', 'This message is unavailable because the author is blocked.'),
  denied: failure('SERVER_DENIED', 'This message is no longer available or you do not have access.'),
  elsewhere: failure('SERVER_DENIED', 'This message link does not match a visible channel message.'),
};

/** Decides whether somebody may be led to a message. The backend has the last word. */
export const messageLinkResolver = {
  // A client of null means working without a backend; leaving it out takes the shared one, as a
  // default value replaces undefined but not null.
  async resolve(request: MessageRequest, client = getSupabaseClient()): Promise<ServiceResult<FoundMessage>> {
    const { communityId, channelId, messageId, localMessage, blockedUserIds } = request;
    const ids = [communityId, channelId, messageId];
    if (!ids.every(Boolean)) return refusals.incomplete;
    if (!ids.every(isUuid)) return refusals.noId;
    const place = findChannel(request);
    if (!place.ok) return place;
    // A copy known to be deleted settles the matter without a request.
    if (localMessage?.deletedAt) return refusals.message;
    // With a client the page's copy isn't used for the author. Without one it is the only source,
    // and if it is missing too, the message counts as unavailable.
    const message = client ? await readMessage(client, request) : { ok: true as const, data: localMessage };
    if (!message.ok) return message;
    if (!message.data) return refusals.message;
    // The page's copy has no parentId, so null stands in; a row from the backend overrides it.
    const { authorId, parentId } = { parentId: null, ...message.data };
    if (blockedUserIds.includes(authorId)) return refusals.author;
    // For a reply R in a thread on message M this gives messageId M and replyId R, so the thread
    // can be opened from its message.
    const target = parentId ? { messageId: parentId, replyId: messageId } : { messageId };
    return { ok: true, data: { ...place.data, target } };
  },

  /** For those who know a message by its id alone. */
  async findChannelId(messageId: string, client = getSupabaseClient()): Promise<string | null> {
    const answer = await client?.from('messages').select('channel_id').eq('id', messageId).maybeSingle();
    // Null covers a missing client, a failed request and an unknown id alike.
    return answer?.data?.channel_id ?? null;
  },
};

function findChannel({ communityId, channelId, communities, currentUserId }: MessageRequest) {
  const community = communities.find(({ id }) => id === communityId);
  if (!community) return refusals.community;
  const access = getCommunityAccess(currentUserId, community);
  const channel = findWorkspaceChannel(community, channelId);
  if (channel && canViewChannel(access, channel)) return { ok: true, data: { community, channel } } as const;
  // Calling a channel private needs a channel that was found; an unknown id gets the other code,
  // and so does a member who may not view it.
  return channel?.isPrivate && !access.isMember ? refusals.private : refusals.channel;
}

async function readMessage(
  client: SupabaseClient,
  { communityId, channelId, messageId }: MessageRequest,
): Promise<ServiceResult<{ authorId: string; parentId: string | null }>> {
  const columns = 'id,community_id,channel_id,author_id,deleted_at,thread_id,reply_to_message_id';
  // A row marked as deleted is turned into undefined, so its contents go no further.
  const message = await ask(
    () => client,
    () => client.from('messages').select(columns).eq('id', messageId).maybeSingle(),
    refusals.denied,
    row => (row?.deleted_at ? undefined : row),
  );
  if (!message.ok) return message;
  const { community_id, channel_id, author_id: authorId, thread_id, reply_to_message_id } = message.data;
  // The rights were checked for the channel that the link names, but the row was found by the
  // message id alone. Without this comparison a link could name a visible channel and lead to a
  // message in another.
  const isThere = community_id === communityId && channel_id === channelId;
  if (!isThere) return refusals.elsewhere;
  // Both columns must be filled: a reply outside a thread has no thread_id, so it gets no parent
  // and is opened directly.
  return { ok: true, data: { authorId, parentId: thread_id && reply_to_message_id } };
}
