import { serverClock } from '#core/backend/serverClock.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';

/** How often a stream has a new frame. */
export const livePreviewIntervalMs = 20_000;
/** 16 kB, as Base64. */
export const LIVE_PREVIEW_MAX_BASE64_LENGTH = 21_848;
const longestLife = 45_000;
const mostStreams = 12;

/** The beginning of a JPEG, and nothing else than Base64. */
const jpeg = /^\/9j\/[A-Za-z\d+/]*={0,2}$/;

export interface LivePreviewFrame {
  readonly url: string;
  /** In milliseconds since 1970, by this computer's clock. */
  readonly expiresAt: number;
}

interface FrameRow {
  readonly session_id: string;
  readonly jpeg_base64: unknown;
  readonly expires_at: string;
}

/** The late frames of the first twelve streams. Without an answer there are none. */
export async function readLivePreviews(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  ids: readonly string[],
  signal: AbortSignal,
): Promise<ReadonlyMap<string, LivePreviewFrame>> {
  const client = getClient();
  if (!client || !ids.length) return new Map();
  const request = { target_session_ids: ids.slice(0, mostStreams) };
  const { data } = await client.rpc('read_feed_live_previews_v1', request).abortSignal(signal);
  const rows: readonly FrameRow[] = Array.isArray(data) ? data : [];
  return new Map(
    rows.flatMap(({ session_id, jpeg_base64: frame, expires_at }) => {
      const left = Math.min(longestLife, Date.parse(expires_at) - serverClock.now());
      const isFrame = typeof frame === 'string' && frame.length <= LIVE_PREVIEW_MAX_BASE64_LENGTH && jpeg.test(frame);
      if (!ids.includes(session_id) || !(left > 0) || !isFrame) return [];
      return [[session_id, { url: `data:image/jpeg;base64,${frame}`, expiresAt: Date.now() + left }] as const];
    }),
  );
}
