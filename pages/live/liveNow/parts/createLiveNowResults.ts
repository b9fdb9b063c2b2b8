import { communityStore } from '#communities/joined/communityStore.ts';
import { createStore } from '#core/state/store.ts';
import type { ServiceError, ServiceResult } from '#core/values/serviceResult.ts';
import type {
  LiveNowCategory,
  LiveNowCursor,
  LiveNowFilters,
  LiveNowItem,
  LiveNowPage,
  LiveNowSort,
} from '#creator/directory/liveNowRecords.ts';
import { type PublisherLiveNowService, publisherLiveNowService } from '#creator/directory/publisherLiveNowService.ts';
import { kept } from '#shell/kernel/kept.ts';
import { type LiveScreenShareService, liveScreenShareService } from '../../shares/liveScreenShareService.ts';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import { keepPlaces } from './keepPlaces.ts';

export interface LiveNowQuery extends LiveNowFilters {
  readonly sort: LiveNowSort;
}

export interface LiveNowResults {
  readonly query: LiveNowQuery;
  readonly items: readonly LiveNowItem[];
  readonly cursor: LiveNowCursor | null;
  /** Undefined as long as nobody knows. */
  readonly count?: number | undefined;
  /** The most watched of all. */
  readonly hero: readonly LiveNowItem[];
  readonly categories: readonly LiveNowCategory[];
  /** What members of the person's communities share there. */
  readonly communityShares: readonly LiveShareSession[];
  /** Those of them that the directory doesn't count, as their broadcasters are no publishers. */
  readonly uncounted: readonly LiveShareSession[];
  readonly isLoading: boolean;
  /** In place of results. */
  readonly error?: ServiceError | undefined;
  /** What is shown may be out of date. */
  readonly hasRefreshFailed?: boolean;
  readonly more: 'idle' | 'loading' | 'failed';
}

export const everything: LiveNowQuery = {
  search: '',
  category: null,
  language: '',
  followingOnly: false,
  sort: 'viewers',
};

/** All that is set aside for a search or a filter: then people want nothing but what fits. */
export const isNarrowed = ({ search, language, followingOnly }: LiveNowFilters): boolean =>
  search.trim() !== '' || language !== '' || followingOnly;

/** What the person saw there isn't for them any more. */
const isClosed = ({ code }: ServiceError): boolean => ['AUTH_REQUIRED', 'LIVE_FORBIDDEN'].includes(code);

const pageSize = 24;
const mostRows = 50;
const heroSize = 5;
/** Of the streams that everybody may see, those of one's own communities are kept. */
const communityRows = 48;
/** What slid off the end of the list while others gained viewers is still live: so a refresh looks a little further. */
const slack = 12;

/** Of publishers' streams the directory may say what is spoken there, also where the list of one's communities doesn't. */
const nameLanguage = (share: LiveShareSession, known: readonly LiveShareSession[]): LiveShareSession => ({
  ...share,
  languageCode: share.languageCode || (known.find(({ id }) => id === share.id)?.languageCode ?? ''),
});

type Directory = Pick<
  PublisherLiveNowService,
  'listPublisherLiveNow' | 'countPublisherLiveNow' | 'listLiveNowCategories'
>;
type Shares = Pick<LiveScreenShareService, 'listVisibleLiveShares'>;

/** What Live Now shows. It stays while somebody watches a stream, so that they come back to the same place. */
export function createLiveNowResults(directory: Directory, shares: Shares, isMember: (communityId: string) => boolean) {
  const results = createStore<LiveNowResults>({
    query: everything,
    items: [],
    cursor: null,
    hero: [],
    categories: [],
    communityShares: [],
    uncounted: [],
    isLoading: true,
    more: 'idle',
  });
  const change = (changes: Partial<LiveNowResults>) => results.update(known => ({ ...known, ...changes }));
  /** Whoever asks later makes earlier answers void. */
  let turn = 0;
  /** What people wait for. */
  let asked: Promise<void> = Promise.resolve();

  async function readPages(query: LiveNowQuery, wanted: number): Promise<ServiceResult<LiveNowPage>> {
    const found = new Map<string, LiveNowItem>();
    let cursor: LiveNowCursor | null = null;
    do {
      const limit = Math.min(mostRows, wanted - found.size);
      const answer: ServiceResult<LiveNowPage> = await directory.listPublisherLiveNow({ ...query, limit, cursor });
      if (!answer.ok) return answer;
      for (const item of answer.data.items) found.set(item.id, item);
      cursor = answer.data.nextCursor;
    } while (cursor && found.size < wanted);
    return { ok: true, data: { items: [...found.values()], nextCursor: cursor } };
  }

  async function readHero(query: LiveNowQuery): Promise<readonly LiveNowItem[] | undefined> {
    if (isNarrowed(query) || (query.category === null && query.sort === 'viewers')) return undefined;
    const answer = await directory.listPublisherLiveNow({ sort: 'viewers', limit: heroSize });
    return answer.ok ? answer.data.items : [];
  }

  async function load(isNew: boolean): Promise<void> {
    turn += 1;
    const own = turn;
    const { query, items: shown } = results.getSnapshot();
    const wanted = Math.max(pageSize, isNew ? 0 : shown.length);
    const effective = { ...query, sort: query.category === null ? query.sort : 'viewers' } as const;
    const [list, count, categories, hero, community] = await Promise.all([
      readPages(effective, isNew ? wanted : wanted + slack),
      directory.countPublisherLiveNow(query),
      directory.listLiveNowCategories(),
      readHero(effective),
      shares.listVisibleLiveShares({ limit: communityRows }),
    ]);
    if (own !== turn) return;
    const known = results.getSnapshot();
    const keepsCategories = !isNew && !categories.ok && !isClosed(categories.error);
    const around = {
      isLoading: false,
      categories: categories.ok ? categories.data : keepsCategories ? known.categories : [],
      communityShares: community.ok
        ? keepPlaces(
            known.communityShares,
            community.data.items
              .filter(({ communityId }) => isMember(communityId))
              .map(share => nameLanguage(share, [...(list.ok ? list.data.items : []), ...known.communityShares])),
          )
        : known.communityShares,
    };
    if (!list.ok) {
      if (!isNew && !isClosed(list.error)) return change({ ...around, hasRefreshFailed: true });
      return change({ ...around, items: [], hero: [], cursor: null, count: undefined, error: list.error });
    }
    const { items: found, nextCursor } = list.data;
    const last = found.length > wanted ? found[wanted - 1] : undefined;
    // Only the whole directory tells who isn't in it.
    const isWhole = query.category === null && !isNarrowed(query) && !nextCursor;
    const isUncounted = ({ id }: LiveShareSession) =>
      isWhole ? !found.some(item => item.id === id) : known.uncounted.some(share => share.id === id);
    const mostWatched = hero ?? (isNarrowed(query) ? [] : found);
    change({
      ...around,
      uncounted: around.communityShares.filter(isUncounted),
      items: isNew ? found : keepPlaces(shown, found, wanted),
      cursor: last ? { startedAt: last.startedAt, id: last.id } : nextCursor,
      count: count.ok ? count.data : undefined,
      hero: keepPlaces(known.hero, mostWatched, heroSize).slice(0, heroSize),
      error: undefined,
      hasRefreshFailed: [community, categories].some(answer => !answer.ok && !isClosed(answer.error)),
      more: 'idle',
    });
  }

  function ask(changes: Partial<LiveNowQuery>): Promise<void> {
    const query = { ...results.getSnapshot().query, ...changes };
    change({ query, items: [], cursor: null, count: undefined, isLoading: true, error: undefined, more: 'idle' });
    asked = load(true);
    return asked;
  }

  return {
    getSnapshot: results.getSnapshot,
    subscribe: results.subscribe,
    ask,

    /** For whoever comes anew: what was live the last time may be long over. */
    begin(query: LiveNowQuery): Promise<void> {
      change({ hero: [], communityShares: [] });
      return ask(query);
    },

    /** Leaves everything where people see it. */
    async refresh(): Promise<void> {
      // The answer that is on its way may be older than the news. Whatever is asked meanwhile is newer.
      await asked;
      const { isLoading, more, error } = results.getSnapshot();
      if (!isLoading && more !== 'loading') await load(error !== undefined);
    },

    async showMore(): Promise<void> {
      const { query, cursor, more } = results.getSnapshot();
      if (!cursor || more === 'loading') return;
      // A refresh that is under way knows nothing of the next page.
      turn += 1;
      const own = turn;
      change({ more: 'loading' });
      const sort = query.category === null ? query.sort : 'viewers';
      const answer = await directory.listPublisherLiveNow({ ...query, sort, limit: pageSize, cursor });
      if (own !== turn) return;
      if (!answer.ok) return change({ more: 'failed' });
      const { items } = results.getSnapshot();
      const ids = new Set(items.map(({ id }) => id));
      const next = answer.data.items.filter(({ id }) => !ids.has(id));
      change({ items: [...items, ...next], cursor: answer.data.nextCursor, more: 'idle' });
    },
  };
}

export type LiveNowResultsStore = ReturnType<typeof createLiveNowResults>;

export const liveNowResults = kept('liveNowResults', ({ use }) =>
  createLiveNowResults(
    publisherLiveNowService,
    liveScreenShareService,
    communityId => use(communityStore).find(communityId)?.currentUserMembershipUserId !== undefined,
  ),
);
