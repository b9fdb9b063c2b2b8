import { ask } from '#core/backend/ask.ts';
import { readOwnId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { AudioItemType } from '../catalogue/audioRecords.ts';

const places = {
  radio_session: {
    table: 'radio_session_reactions',
    column: 'radio_session_id',
    add: failure('AUDIO_REQUEST_FAILED', 'Corvela could not add this Radio reaction.'),
    remove: failure('AUDIO_REQUEST_FAILED', 'Corvela could not remove this Radio reaction.'),
  },
  podcast_episode: {
    table: 'podcast_episode_reactions',
    column: 'episode_id',
    add: failure('AUDIO_REQUEST_FAILED', 'Corvela could not add this reaction.'),
    remove: failure('AUDIO_REQUEST_FAILED', 'Corvela could not remove this reaction.'),
  },
} as const;

function createAudioReactions({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  return {
    /** Reacts to an episode or a broadcast, or takes that back. */
    react: (type: AudioItemType, id: string, emoji: string, isGiven: boolean): Promise<ServiceResult> =>
      ask(
        getClient,
        async client => {
          const { table, column } = places[type];
          const reaction = { [column]: id, user_id: await readOwnId(client), emoji };
          const reactions = client.from(table);
          return isGiven
            ? reactions.upsert(reaction, { onConflict: `${column},user_id,emoji` })
            : reactions.delete().match(reaction);
        },
        places[type][isGiven ? 'add' : 'remove'],
      ),
  };
}

export const audioReactions = createAudioReactions(serviceBackend);
