import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const HELPFUL_LIVE_CATEGORIES = ['education', 'science', 'culture', 'skills'] as const;

/** A stream that is over and has helped many. */
export interface HelpfulLive {
  readonly broadcastId: string;
  readonly title: string;
  readonly endedAt: string;
  readonly category: (typeof HELPFUL_LIVE_CATEGORIES)[number];
  /** From 1 to 10. */
  readonly rank: number;
}

const failures = {
  list: failure('HELPFUL_LIST_FAILED', 'Could not load helpful streams.'),
  vote: failure('HELPFUL_VOTE_FAILED', 'Could not store that a stream was helpful.'),
};
const most = 10;

function isHelpful(entry: unknown): entry is HelpfulLive {
  if (!isRecord(entry)) return false;
  const { broadcastId, title, endedAt, category, rank } = entry;
  const isRank = Number.isInteger(rank) && Number(rank) >= 1 && Number(rank) <= most;
  const isTold =
    typeof broadcastId === 'string' && typeof title === 'string' && !Number.isNaN(Date.parse(`${endedAt}`));
  return isTold && isRank && HELPFUL_LIVE_CATEGORIES.some(word => word === category);
}

const createHelpfulLiveService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  list: (): Promise<ServiceResult<readonly HelpfulLive[]>> =>
    ask(
      getClient,
      client => client.rpc('list_helpful_live_selections_v1'),
      failures.list,
      (reply: unknown) => (Array.isArray(reply) ? reply.filter(isHelpful).slice(0, most) : []),
    ),

  /** Whether the person has said so, or could. */
  readVote: (broadcastId: string): Promise<ServiceResult<'voted' | 'ready' | 'closed'>> =>
    ask(
      getClient,
      client => client.rpc('get_live_helpful_vote_status_v1', { p_broadcast_id: broadcastId }),
      failures.vote,
      (reply: unknown) => {
        const { voted, eligible } = isRecord(reply) ? reply : {};
        return voted === true ? 'voted' : eligible === true ? 'ready' : 'closed';
      },
    ),

  vote: (broadcastId: string): Promise<ServiceResult> =>
    ask(
      getClient,
      client => client.rpc('vote_live_helpful_v1', { p_broadcast_id: broadcastId }),
      failures.vote,
      (reply: unknown) => (isRecord(reply) && reply.ok === true && reply.voted === true) || undefined,
    ),
});

export const helpfulLiveService = createHelpfulLiveService(serviceBackend);
