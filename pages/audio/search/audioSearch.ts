/*
 * Looks for a piece of text in everything that can be heard and gives back one flat list. A search
 * has two rounds: the three tables and the comments below episodes are asked side by side, then
 * the episodes whose comments matched are read by their ids. All queries share one failure, and a
 * single failed query fails the whole search. The list isn't ranked by how well a title fits; the
 * caller does that.
 */
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const searchFailed = failure('SEARCH_UNAVAILABLE', 'Radio and podcasts could not be searched.');
/**
 * Limits each query by itself, comments included, so one search gathers at most 120 rows before
 * repeated ones are dropped.
 */
const most = 30;

/**
 * Only rows in these states are read, so a draft episode or a cancelled session is left out by the
 * query itself.
 */
const tables = {
  broadcast: { table: 'radio_sessions', column: 'status', states: ['scheduled', 'live', 'ended'] },
  episode: { table: 'podcast_episodes', column: 'status', states: ['published'] },
  series: { table: 'podcast_series', column: 'is_active', states: [true] },
} as const;

/** Something to hear that has the words in its name, its notes or its tags, or in what people say below it. */
export interface FoundAudio {
  readonly type: keyof typeof tables;
  readonly id: string;
  readonly communityId: string;
  readonly title: string;
  /** Who hosts it or has published it. */
  readonly userId: string | undefined;
}

interface Written {
  readonly pattern: string;
  readonly tags: readonly string[];
}

interface FoundRow {
  readonly id: string;
  readonly community_id: string;
  readonly title: string;
  readonly host_user_id?: string | null;
  readonly author_user_id?: string;
}

function createAudioSearch({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  /** Of one kind those that are out: the ones that are named so, or these. */
  const read = (type: FoundAudio['type'], wanted: Written | { ids: readonly string[] }) =>
    ask(
      getClient,
      client => {
        const { table, column, states } = tables[type];
        const rows = client.from(table).select<string, FoundRow>('*').in(column, states).limit(most);
        if ('ids' in wanted) return rows.in('id', wanted.ids);
        // The quotes here and in the list below keep a comma or a parenthesis in the text from
        // being read as part of the filter. One matching entry of the list is enough.
        const tags = wanted.tags.map(tag => `tags.cs.{"${tag}"}`);
        return rows.or([`title.ilike."${wanted.pattern}"`, `description.ilike."${wanted.pattern}"`, ...tags].join());
      },
      searchFailed,
      rows =>
        rows.map(
          ({ id, community_id: communityId, title, author_user_id, host_user_id }): FoundAudio => ({
            type,
            id,
            communityId,
            title,
            userId: author_user_id ?? host_user_id ?? undefined,
          }),
        ),
    );
  // The limit counts comments, not episodes: two matching comments below one episode give a single
  // id.
  const readDiscussed = (pattern: string) =>
    ask(
      getClient,
      client =>
        client
          .from('podcast_episode_comments')
          .select<string, { episode_id: string }>('episode_id')
          .is('deleted_at', null)
          .ilike('body', pattern)
          .limit(most),
      searchFailed,
      rows => [...new Set(rows.map(row => row.episode_id))],
    );

  return {
    async find(text: string): Promise<ServiceResult<readonly FoundAudio[]>> {
      // What means something in a pattern stands for any character.
      const words = text.trim().replaceAll(/[%_*\\"]/g, '_');
      // For 100% this is %100_%, which asks for at least one character after 100. Empty text would
      // match everything, so callers have to turn it away.
      const pattern = `%${words}%`;
      // A tag is found whole, however its first letter was written.
      const tag = words.replaceAll(/[{}]/g, '');
      const lower = tag.toLowerCase();
      // COPPER gives COPPER, copper and Copper, while copper gives only two, because the set drops
      // the repeated one.
      const tags = [...new Set([tag, lower, lower.charAt(0).toUpperCase() + lower.slice(1)])];
      const [broadcasts, episodes, series, discussed] = await Promise.all([
        read('broadcast', { pattern, tags }),
        read('episode', { pattern, tags }),
        read('series', { pattern, tags }),
        readDiscussed(pattern),
      ]);
      if (!discussed.ok) return discussed;
      // Reading these through the same query keeps out episodes that have comments but aren't
      // published.
      const others = await read('episode', { ids: discussed.data });
      const answers = [broadcasts, episodes, series, others];
      const found = answers.flatMap(answer => (answer.ok ? answer.data : []));
      const failed = answers.find(answer => !answer.ok);
      // An id that comes again keeps its first place, so an episode found by its name and by a
      // comment stays among the named ones.
      return failed ?? { ok: true, data: [...new Map(found.map(one => [one.id, one])).values()] };
    },
  };
}

export const audioSearch = createAudioSearch(serviceBackend);
