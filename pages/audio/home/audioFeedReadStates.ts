import { ask } from '#core/backend/ask.ts';
import { readByIds } from '#core/backend/bulkReads.ts';
import { readOwnId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { AudioItemType } from '../catalogue/audioRecords.ts';

const refusals = {
  list: failure('AUDIO_REQUEST_FAILED', 'Corvela could not load what was read of audio.'),
  mark: failure('AUDIO_REQUEST_FAILED', 'Corvela could not mark this as read.'),
};

/** What the person has seen of what home tells them to hear. A broadcast stays seen when it begins and when it ends. */
const createAudioFeedReadStates = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  /** Those of them that are read. */
  listReadItemIds: (ids: readonly string[]): Promise<ServiceResult<ReadonlySet<string>>> =>
    ask(
      getClient,
      client =>
        readByIds<{ item_id: string }>(ids, slice =>
          client.from('audio_feed_read_states').select('item_id').in('item_id', slice),
        ),
      refusals.list,
      rows => new Set(rows.map(({ item_id }) => item_id)),
    ),

  markRead: (item_type: AudioItemType, item_id: string): Promise<ServiceResult> =>
    ask(
      getClient,
      async client =>
        client
          .from('audio_feed_read_states')
          .upsert(
            { user_id: await readOwnId(client), item_type, item_id },
            { onConflict: 'user_id,item_type,item_id', ignoreDuplicates: true },
          ),
      refusals.mark,
    ),
});

export const audioFeedReadStates = createAudioFeedReadStates(serviceBackend);
