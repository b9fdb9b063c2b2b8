import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { readByIds } from '#core/backend/bulkReads.ts';
import { readOwnId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { AudioItemType, PodcastEpisode, RadioSession } from './audioRecords.ts';
import { type PodcastEpisodeRow, type RadioSessionRow, toPodcastEpisode, toRadioSession } from './parts/audioRows.ts';
import { readFacts } from './parts/readFacts.ts';
import { type PodcastCommentRow, toPodcastComment } from './podcastComment.ts';

const failures = {
  load: failure('AUDIO_REQUEST_FAILED', 'Corvela could not load audio right now.'),
  session: failure('AUDIO_NOT_FOUND', 'Radio session was not found or is not available to you.'),
  episode: failure('AUDIO_NOT_FOUND', 'Podcast episode was not found or is not available to you.'),
  save: failure('AUDIO_REQUEST_FAILED', 'Corvela could not update saved audio.'),
};

/** What is read of one kind at once, the newest first. */
const most = 200;

/** Whose changes concern whoever sees a list. */
const tables = {
  radio: [
    ...['radio_sessions', 'radio_listeners', 'radio_session_reactions', 'radio_session_hosts'],
    ...['radio_program_schedules', 'radio_program_hosts'],
  ],
  podcast: ['podcast_episodes', 'podcast_episode_reactions', 'podcast_episode_comments', 'saved_audio_items'],
} as const;

interface Wanted {
  readonly id?: string;
  /** Without one, all that the person may hear. */
  readonly communityId?: string;
}

/** What there is to hear: broadcasts of radio stations and episodes of podcasts, each with what people say to it. */
export function createAudioCatalogue({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  async function readSessions(client: SupabaseClient, { id, communityId }: Wanted) {
    let rows = client.from('radio_sessions').select<string, RadioSessionRow>('*');
    if (id) rows = rows.eq('id', id);
    if (communityId) rows = rows.eq('community_id', communityId);
    const answer = await rows.order('starts_at', { ascending: false }).limit(most);
    if (answer.error) return answer;
    const factsOf = await readFacts(client, 'radio_session', answer.data, await readOwnId(client));
    return { ...answer, data: answer.data.map(row => toRadioSession(row, factsOf(row))) };
  }

  async function readEpisodes(client: SupabaseClient, { id, communityId }: Wanted) {
    let rows = client.from('podcast_episodes').select<string, PodcastEpisodeRow>('*');
    if (id) rows = rows.eq('id', id);
    if (communityId) rows = rows.eq('community_id', communityId);
    const answer = await rows.order('published_at', { ascending: false }).limit(most);
    if (answer.error) return answer;
    const userId = await readOwnId(client);
    const [factsOf, comments] = await Promise.all([
      readFacts(client, 'podcast_episode', answer.data, userId),
      readByIds<PodcastCommentRow>(
        answer.data.map(row => row.id),
        slice =>
          client
            .from('podcast_episode_comments')
            .select('*')
            .in('episode_id', slice)
            .is('deleted_at', null)
            .order('created_at', { ascending: false }),
      ),
    ]);
    const commentsOf = Map.groupBy(comments.data, comment => comment.episode_id);
    const toEpisode = (row: PodcastEpisodeRow) => {
      const said = (commentsOf.get(row.id) ?? []).map(comment => toPodcastComment(comment, userId));
      return toPodcastEpisode(row, factsOf(row), said);
    };
    return { ...answer, data: answer.data.map(toEpisode) };
  }

  return {
    listRadioSessions: (communityId?: string): Promise<ServiceResult<readonly RadioSession[]>> =>
      ask(getClient, client => readSessions(client, { ...(communityId && { communityId }) }), failures.load),
    getRadioSession: (id: string): Promise<ServiceResult<RadioSession>> =>
      ask(
        getClient,
        client => readSessions(client, { id }),
        failures.session,
        ([session]: readonly RadioSession[]) => session,
      ),

    /** Drafts and archived ones only for those who look after them. */
    listPodcastEpisodes: (communityId?: string): Promise<ServiceResult<readonly PodcastEpisode[]>> =>
      ask(getClient, client => readEpisodes(client, { ...(communityId && { communityId }) }), failures.load),
    getPodcastEpisode: (id: string): Promise<ServiceResult<PodcastEpisode>> =>
      ask(
        getClient,
        client => readEpisodes(client, { id }),
        failures.episode,
        ([episode]: readonly PodcastEpisode[]) => episode,
      ),

    /** Puts it among what the person has saved, or takes it away again. */
    setSaved: (type: AudioItemType, id: string, isSaved: boolean): Promise<ServiceResult> =>
      ask(
        getClient,
        async client => {
          const item = { user_id: await readOwnId(client), item_type: type, item_id: id };
          const saved = client.from('saved_audio_items');
          return isSaved ? saved.upsert(item, { onConflict: 'user_id,item_type,item_id' }) : saved.delete().match(item);
        },
        failures.save,
      ),

    /** Tells when something of this kind has changed, and when it may have while the connection was away. */
    subscribe(kind: keyof typeof tables, onChange: () => void): () => void {
      const client = getClient();
      if (!client) return () => {};
      let timer: ReturnType<typeof setTimeout> | undefined;
      // Mostly several rows change together.
      const tell = () => {
        clearTimeout(timer);
        timer = setTimeout(onChange, 80);
      };
      const stop = uniqueRealtimeSubscription(
        client,
        kind,
        'catalog',
        channel => {
          for (const table of tables[kind])
            channel.on('postgres_changes', { event: '*', schema: 'public', table }, tell);
        },
        { onJoined: (_, isReturn) => isReturn && tell() },
      );
      return () => {
        clearTimeout(timer);
        stop();
      };
    },
  };
}

export const audioCatalogue = createAudioCatalogue(serviceBackend);
