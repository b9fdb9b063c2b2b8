import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { CHANNEL_MESSAGE_COLUMNS, type ChannelMessage, mapChannelMessageRow } from '../messages/channelMessage.ts';

const most = 50;
const failed = failure('THREAD_MESSAGES_FAILED', 'Threads could not be searched.');

/** Finds what was said in threads, which no page holds: the newest replies with these words, in some of the places. */
const createReplySearch = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  async find(
    words: string,
    places: { readonly communityIds: readonly string[]; readonly channelId?: string },
  ): Promise<ServiceResult<readonly ChannelMessage[]>> {
    // What means something in a pattern stands for any character; whoever asked looks again.
    const pattern = `%${words.replaceAll(/[%_*\\]/g, '_')}%`;
    return ask(
      getClient,
      client => {
        const replies = client
          .from('messages')
          .select(CHANNEL_MESSAGE_COLUMNS)
          .in('community_id', places.communityIds)
          .not('thread_id', 'is', null)
          .is('deleted_at', null)
          .ilike('body', pattern);
        const inPlace = places.channelId ? replies.eq('channel_id', places.channelId) : replies;
        return inPlace.order('created_at', { ascending: false }).limit(most);
      },
      failed,
      rows => rows.map(mapChannelMessageRow),
    );
  },
});

export const replySearch = createReplySearch(serviceBackend);
