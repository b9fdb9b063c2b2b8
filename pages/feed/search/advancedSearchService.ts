import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { fitWords, toPlainWords } from '#core/identifiers/fitWords.ts';
import { observability } from '#core/logging/observability.ts';
import { cutText } from '#core/values/cutText.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const categories = {
  community: 'Communities',
  channel: 'Channels',
  member: 'People',
  message: 'Messages',
  mention: 'Mentions',
  saved_message: 'Saved',
} as const;

type SearchCategory = keyof typeof categories;

export interface SearchResult {
  readonly id: string;
  readonly category: (typeof categories)[SearchCategory];
  readonly label: string;
  readonly detail: string;
  readonly communityId?: string | undefined;
  readonly channelId?: string | undefined;
  readonly messageId?: string | undefined;
  /** Of a message, who wrote it. */
  readonly userId?: string | undefined;
}

interface SearchRow {
  result_type: string;
  entity_id: string;
  label: string;
  detail: string | null;
  community_id?: string | null;
  channel_id?: string | null;
  message_id?: string | null;
  user_id?: string | null;
}

const longestQuery = 80;
const mostResults = 80;
const searchFailed = failure('SEARCH_UNAVAILABLE', 'Corvela could not be searched.');

/** Asks the backend, which knows what the person may see, also of what this page has never loaded. */
export function createAdvancedSearchService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  return {
    async searchRemote(
      text: string,
      { category, limit = 40, signal }: { category?: SearchCategory; limit?: number; signal?: AbortSignal } = {},
    ): Promise<ServiceResult<readonly SearchResult[]>> {
      const query = cutText(text.trim().normalize('NFC'), longestQuery);
      if (query.length < 2) return { ok: true, data: [] };
      const request = {
        // Names are compared as people write them, what was said by its plain letters.
        query_text: category && category !== 'member' ? toPlainWords(query) : query,
        category_filter: category ?? null,
        result_limit: Math.min(Math.max(limit, 1), mostResults),
      };
      const words = toPlainWords(query).split(' ');
      return observability.runOperation('search', { surface: 'search', query_class: category ?? 'all' }, () =>
        ask(
          getClient,
          client => {
            const asked = client.rpc('search_accessible_entities', request);
            return signal ? asked.abortSignal(signal) : asked;
          },
          searchFailed,
          (rows: SearchRow[] | null) => rankSearchResults((rows ?? []).flatMap(readRow), words),
        ),
      );
    },
  };
}

export const advancedSearchService = createAdvancedSearchService(serviceBackend);

/** People stay in the backend's order, which knows who is close. Of others that fit alike its order decides, too. */
function rankSearchResults(results: readonly SearchResult[], words: readonly string[]): SearchResult[] {
  const fitOf = ({ category, label }: SearchResult) =>
    category === 'People' ? Number.POSITIVE_INFINITY : fitWords(words, [toPlainWords(label)]);
  const fits = new Map(results.map(result => [result, fitOf(result)]));
  return results.toSorted((one, other) => (fits.get(one) === fits.get(other) ? 0 : fits.get(other)! - fits.get(one)!));
}

const isCategory = (type: string): type is SearchCategory => Object.hasOwn(categories, type);

function readRow(row: SearchRow): SearchResult[] {
  if (!isCategory(row.result_type)) return [];
  return [
    {
      id: row.entity_id,
      category: categories[row.result_type],
      label: row.label,
      detail: row.detail ?? '',
      communityId: row.community_id ?? undefined,
      channelId: row.channel_id ?? undefined,
      messageId: row.message_id ?? undefined,
      userId: row.user_id ?? undefined,
    },
  ];
}
