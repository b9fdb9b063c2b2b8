import type { SupabaseClient } from '@supabase/supabase-js';
import type { WorkspaceChannel, WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { canViewChannel } from '#communities/rules/channelAccess.ts';
import { getCommunityAccess } from '#communities/rules/communityAccess.ts';
import { getSupabaseClient } from '#core/backend/supabaseClient.ts';
import { isUuid } from '#core/values/isUuid.ts';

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

const reasons = {
  MISSING_TARGET: 'This message link is incomplete or invalid.',
  COMMUNITY_UNAVAILABLE: 'This destination is no longer available.',
  NON_MEMBER_PRIVATE: 'This channel is private or no longer accessible.',
  CHANNEL_UNAVAILABLE: 'This channel is private or no longer accessible.',
  MESSAGE_UNAVAILABLE: 'This message is no longer available.',
  BLOCKED_AUTHOR: 'This message is unavailable because the author is blocked.',
  SERVER_DENIED: 'This message is no longer available or you do not have access.',
};

/** The reason is a sentence for the person who followed the link. */
export type MessageLinkRefusal = { readonly ok: false; readonly code: keyof typeof reasons; readonly reason: string };

export type MessageLinkResolution =
  | {
      readonly ok: true;
      readonly community: WorkspaceCommunity;
      readonly channel: WorkspaceChannel;
      readonly messageId: string;
      readonly authorId: string;
    }
  | MessageLinkRefusal;

const refuse = (code: keyof typeof reasons, reason = reasons[code]): MessageLinkRefusal => ({
  ok: false,
  code,
  reason,
});

/** Decides whether somebody may be led to a message. The backend has the last word. */
export const messageLinkResolver = {
  async resolve(request: MessageRequest, client = getSupabaseClient()): Promise<MessageLinkResolution> {
    const { communityId, channelId, messageId, localMessage, blockedUserIds } = request;
    const ids = [communityId, channelId, messageId];
    if (!ids.every(Boolean)) return refuse('MISSING_TARGET');
    // The demo data has ids of its own.
    if (client && !ids.every(isUuid)) return refuse('MISSING_TARGET', 'This message link is invalid.');
    const place = findChannel(request);
    if ('code' in place) return place;
    if (localMessage?.deletedAt) return refuse('MESSAGE_UNAVAILABLE');
    const message = client ? await readMessage(client, request) : localMessage;
    if (!message) return refuse('MESSAGE_UNAVAILABLE', reasons.SERVER_DENIED);
    if ('code' in message) return message;
    const { authorId } = message;
    return blockedUserIds.includes(authorId) ? refuse('BLOCKED_AUTHOR') : { ok: true, ...place, messageId, authorId };
  },

  /** For those who know a message by its id alone. */
  async findChannelId(messageId: string, client = getSupabaseClient()): Promise<string | null> {
    const answer = await client?.from('messages').select('channel_id').eq('id', messageId).maybeSingle();
    return answer?.data?.channel_id ?? null;
  },
};

function findChannel({ communityId, channelId, communities, currentUserId }: MessageRequest) {
  const community = communities.find(({ id }) => id === communityId);
  if (!community) return refuse('COMMUNITY_UNAVAILABLE');
  const access = getCommunityAccess(currentUserId, community);
  const channel = community.categories.flatMap(({ channels }) => channels).find(({ id }) => id === channelId);
  if (channel && canViewChannel(access, channel)) return { community, channel };
  return refuse(channel?.isPrivate && !access.isMember ? 'NON_MEMBER_PRIVATE' : 'CHANNEL_UNAVAILABLE');
}

async function readMessage(client: SupabaseClient, { communityId, channelId, messageId }: MessageRequest) {
  const columns = 'id,community_id,channel_id,author_id,deleted_at';
  const { data: row } = await client.from('messages').select(columns).eq('id', messageId).maybeSingle();
  if (!row || row.deleted_at) return refuse('SERVER_DENIED');
  const isThere = row.community_id === communityId && row.channel_id === channelId;
  if (!isThere) return refuse('SERVER_DENIED', 'This message link does not match a visible channel message.');
  return { authorId: row.author_id as string };
}
