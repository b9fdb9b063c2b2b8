import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure } from '#core/values/serviceResult.ts';

/** An ad that runs over a stream. Its times are of this page's own steady clock, `performance.now()`. */
export interface AdBreak {
  readonly id: string;
  readonly mediaUrl: string;
  readonly advertiserName: string;
  readonly startedAtMs: number;
  readonly skipAvailableAtMs: number;
  readonly durationMs: number;
}

export type AdEvent = 'IMPRESSION' | 'COMPLETE' | 'SKIP';

const readFailed = failure('LIVE_AD_READ_FAILED', 'The ad break of a stream could not be read.');
const eventFailed = failure('LIVE_AD_EVENT_FAILED', 'What became of an ad break could not be recorded.');

/** The films lie in the application itself: no advertiser learns who watches. */
const ownFilm = /^\/live-ad-media\/[\w-]+\.(?:mp4|webm)$/;

function readBreak(reply: unknown, sessionId: string): AdBreak | null {
  const now = performance.now();
  if (!isRecord(reply) || reply.state !== 'ACTIVE' || reply.liveSessionId !== sessionId) return null;
  const { adBreakId: id, creative, durationMs } = reply;
  const { mediaUrl, advertiserName } = isRecord(creative) ? creative : {};
  if (typeof id !== 'string' || typeof mediaUrl !== 'string' || !ownFilm.test(mediaUrl)) return null;
  const here = (time: unknown) => now + Date.parse(String(time)) - Date.parse(String(reply.serverNow));
  const startedAtMs = here(reply.startedAtServer);
  if (!Number.isFinite(startedAtMs) || typeof durationMs !== 'number') return null;
  return {
    id,
    mediaUrl,
    advertiserName: String(advertiserName ?? ''),
    durationMs,
    startedAtMs,
    skipAvailableAtMs: here(reply.skipAvailableAt),
  };
}

export const createAdBreakService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  /** The break that this person is to see now; null is the usual answer. */
  async read(sessionId: string): Promise<AdBreak | null> {
    const args = { target_session_id: sessionId };
    const answer = await ask(getClient, client => client.rpc('read_my_live_instream_ad_projection', args), readFailed);
    return answer.ok ? readBreak(answer.data, sessionId) : null;
  },

  /** Answers whether the backend knows it now. */
  async record(sessionId: string, breakId: string, kind: AdEvent): Promise<boolean> {
    const args = { target_session_id: sessionId, target_break_id: breakId, kind };
    const answer = await ask(getClient, client => client.rpc('record_my_live_instream_ad_event', args), eventFailed);
    return answer.ok && answer.data === true;
  },
});
export type AdBreakService = ReturnType<typeof createAdBreakService>;
