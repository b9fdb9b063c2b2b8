import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { observability } from '#core/logging/observability.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type FeedReason, readFeedReason } from '#feed/reasons/feedReasons.ts';
import { type LiveShareCategory, normalizeLiveShareCategory } from '../shares/liveScreenShareLiveness.ts';

/** A stream that the backend recommends to somebody. */
export interface LiveDiscoveryItem {
  readonly sessionId: string;
  readonly hostUserId: string;
  readonly category: LiveShareCategory;
  readonly reason: FeedReason;
}

interface Row {
  readonly session_id: string;
  readonly host_user_id: string;
  readonly category?: string | null;
  readonly explanation?: string | null;
}

const discoveryFailed = failure('LIVE_DISCOVERY_FAILED', 'Could not load recommended streams.');
const most = 20;

const toRecommendation = (row: Row): LiveDiscoveryItem => ({
  sessionId: row.session_id,
  hostUserId: row.host_user_id,
  category: normalizeLiveShareCategory(row.category),
  reason: readFeedReason(row.explanation ?? '') ?? 'live',
});

const createLiveDiscoveryService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  list: (): Promise<ServiceResult<readonly LiveDiscoveryItem[]>> =>
    observability.runOperation('live_discovery', { surface: 'live' }, () =>
      ask(
        getClient,
        client => client.rpc('discover_live_now', { result_limit: most, category_filter: null }),
        discoveryFailed,
        (rows: unknown) => (Array.isArray(rows) ? (rows as Row[]).map(toRecommendation) : []),
      ),
    ),
});

export const liveDiscoveryService = createLiveDiscoveryService(serviceBackend);
