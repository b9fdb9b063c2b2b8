import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isCount } from '#core/values/isCount.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { readStreamTitle } from './liveShare.ts';

/** How somebody's latest stream went. Null is what nobody has counted. */
export interface BroadcastSummary {
  readonly sessionId: string;
  readonly title: string;
  readonly endedAt: string;
  readonly durationSeconds: number;
  readonly peakConcurrentViewers: number | null;
  readonly uniqueViewerCount: number | null;
  readonly chatMessageCount: number;
}

const unreadable = failure('STUDIO_UNAVAILABLE', 'How the latest stream went could not be read.');

const isCountOrUnknown = (value: unknown): value is number | null => value === null || isCount(value);

/** Null for whoever has never been live; undefined for half an answer. */
export function readLastStream(latest: unknown): BroadcastSummary | null | undefined {
  if (latest === null) return null;
  if (!isRecord(latest)) return undefined;
  const { sessionId, title, endedAt, durationSeconds } = latest;
  const { peakConcurrentViewers, uniqueViewerCount, chatMessageCount } = latest;
  if (typeof sessionId !== 'string' || typeof title !== 'string') return undefined;
  if (typeof endedAt !== 'string' || !Date.parse(endedAt)) return undefined;
  if (!isCount(durationSeconds) || !isCount(chatMessageCount)) return undefined;
  if (!isCountOrUnknown(peakConcurrentViewers) || !isCountOrUnknown(uniqueViewerCount)) return undefined;
  const counts = { durationSeconds, peakConcurrentViewers, uniqueViewerCount, chatMessageCount };
  return { sessionId, title: readStreamTitle(title), endedAt, ...counts };
}

/** Tells of the latest stream and of the audience, which stand beside each other: both are asked for at once. */
export const readStudioOverview = (client: SupabaseClient, { requests }: ServiceBackend) =>
  requests.share('studio-overview', 0, async () => client.rpc('read_my_creator_studio_overview_v1'));

export async function findLastStream(
  backend: ServiceBackend = serviceBackend,
): Promise<ServiceResult<BroadcastSummary | null>> {
  const answer = await ask(
    backend.getClient,
    client => readStudioOverview(client, backend),
    unreadable,
    (reply: unknown) => {
      const stream = isRecord(reply) ? readLastStream(reply.latestSummary) : undefined;
      return stream === undefined ? undefined : { stream };
    },
  );
  return answer.ok ? { ok: true, data: answer.data.stream } : answer;
}
