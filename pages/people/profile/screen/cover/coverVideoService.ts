import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { decodeBase64, encodeBase64 } from '#core/values/base64.ts';
import { forgetOrigin } from '#core/values/forgetOrigin.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

export const mostBytes = 6 * 1024 * 1024;
export const longestFilm = 10_000;

export interface CoverVideoState {
  /** What the next change has to be based on. */
  readonly revision: number;
  /** In milliseconds; null where there is no film. */
  readonly duration: number | null;
  readonly film: Blob | null;
}

const readFailed = failure('COVER_VIDEO_UNAVAILABLE', 'The cover video could not be read.');
const writeFailed = failure('COVER_VIDEO_FAILED', 'The cover video was not stored.');

const createCoverVideoService = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  readCoverVideo: (
    target_user_id: string,
    include_content: boolean,
    signal: AbortSignal,
  ): Promise<ServiceResult<CoverVideoState>> =>
    ask(
      getClient,
      client => client.rpc('read_profile_cover_video', { target_user_id, include_content }).abortSignal(signal),
      readFailed,
      readState,
    ),

  /** Without a film the cover has none any more. */
  async writeCoverVideo(userId: string, revision: number, film: File | null): Promise<ServiceResult> {
    if (film && (!film.size || film.size > mostBytes)) return failure('COVER_VIDEO_INVALID');
    const content = film && encodeBase64(new Uint8Array(await (await forgetOrigin(film)).arrayBuffer()));
    const args = { expected_subject_id: userId, expected_revision: revision, video_base64: content };
    return ask(getClient, client => client.rpc('write_my_profile_cover_video', args), writeFailed);
  },
});

export const coverVideoService = createCoverVideoService(serviceBackend);

function readState(reply: unknown): CoverVideoState | undefined {
  if (!isRecord(reply) || !Number.isSafeInteger(reply.revision) || Number(reply.revision) < 0) return undefined;
  const { revision, durationMs, content } = reply;
  const isShort = typeof durationMs === 'number' && durationMs > 0 && durationMs <= longestFilm;
  const film = isShort && typeof content === 'string' ? readFilm(content) : null;
  return { revision: Number(revision), duration: isShort ? durationMs : null, film };
}

function readFilm(content: string): Blob | null {
  const bytes = decodeBase64(content, mostBytes);
  return bytes && new Blob([bytes], { type: 'video/mp4' });
}
