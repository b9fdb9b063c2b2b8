import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** The backend's count of what a person hasn't read in a channel. */
export interface ChannelUnreadState {
  readonly channelId: string;
  readonly unreadCount: number;
  readonly mentionCount: number;
  readonly lastMessageId: string | null;
  readonly lastReadMessageId: string | null;
}

interface UnreadRow {
  channel_id: string;
  unread_count: unknown;
  mention_count: unknown;
  last_message_id: string | null;
  last_read_message_id: string | null;
}

const notLoaded = failure('READ_STATE_FAILED', 'Corvela could not load what is unread.');

export const createChannelUnreadService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  async listCommunityUnread(communityId: string): Promise<ServiceResult<readonly ChannelUnreadState[]>> {
    return ask(
      getClient,
      client => client.rpc('get_my_community_unread_state', { target_community_id: communityId }),
      notLoaded,
      (rows: UnreadRow[] | null) => (rows ?? []).map(toUnreadState),
    );
  },
});

export const channelUnreadService = createChannelUnreadService(serviceBackend);

const toUnreadState = (row: UnreadRow): ChannelUnreadState => ({
  channelId: row.channel_id,
  unreadCount: Number(row.unread_count),
  mentionCount: Number(row.mention_count),
  lastMessageId: row.last_message_id,
  lastReadMessageId: row.last_read_message_id,
});
