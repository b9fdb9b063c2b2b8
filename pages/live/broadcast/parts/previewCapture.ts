import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { LIVE_PREVIEW_MAX_BASE64_LENGTH, livePreviewIntervalMs } from '../livePreviews.ts';

export type GetScreenTrack = () => MediaStreamTrack | null;

const prefix = 'data:image/jpeg;base64,';
/** The second is for pictures that stay too large with the first. */
const qualities = [0.55, 0.3];

/** Keeps the picture's form and never makes it larger. */
export function fitPreview(width: number, height: number): readonly [width: number, height: number] {
  const scale = Math.min(320 / width, 180 / height, 1);
  return [Math.max(1, Math.floor(width * scale)), Math.max(1, Math.floor(height * scale))];
}

/** Shows people who look for streams a small picture of this one now and then. Answers the function that ends it. */
export function startPreviewCapture(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  target_session_id: string,
  getTrack: GetScreenTrack,
): () => void {
  const client = getClient();
  if (!client) return () => {};
  const ending = new AbortController();
  const video = Object.assign(document.createElement('video'), { muted: true, playsInline: true });
  const canvas = document.createElement('canvas');
  /** Null once nothing is shown any more. */
  let shown: MediaStreamTrack | null | undefined;
  let isBusy = false;

  async function draw(track: MediaStreamTrack): Promise<string | undefined> {
    if (track !== shown) {
      shown = track;
      video.srcObject = new MediaStream([track]);
      await video.play();
    }
    const { videoWidth, videoHeight } = video;
    if (ending.signal.aborted || getTrack() !== track || !videoWidth || !videoHeight) return undefined;
    [canvas.width, canvas.height] = fitPreview(videoWidth, videoHeight);
    canvas.getContext('2d', { alpha: false })?.drawImage(video, 0, 0, canvas.width, canvas.height);
    return qualities
      .map(quality => canvas.toDataURL('image/jpeg', quality).slice(prefix.length))
      .find(frame => frame && frame.length <= LIVE_PREVIEW_MAX_BASE64_LENGTH);
  }

  /** In black, as a picture can't be taken back. */
  function drawNothing(): string {
    shown = null;
    [canvas.width, canvas.height] = [16, 9];
    return canvas.toDataURL('image/jpeg').slice(prefix.length);
  }

  async function publish(): Promise<void> {
    const track = getTrack();
    const isOver = !track && Boolean(shown);
    if (isBusy || (!isOver && (track?.readyState !== 'live' || !track.enabled || track.muted))) return;
    isBusy = true;
    try {
      const jpeg_base64 = track ? await draw(track) : drawNothing();
      const frame = { target_session_id, jpeg_base64 };
      if (jpeg_base64) await client!.rpc('publish_feed_live_preview_v1', frame).abortSignal(ending.signal);
    } catch {
      // A window that can't be drawn at this moment is tried again with the next frame.
      shown = undefined;
    }
    isBusy = false;
  }

  void publish();
  const timer = setInterval(publish, livePreviewIntervalMs);
  // Who shows something else, or nothing, wants nobody to go on seeing what was there before.
  const look = setInterval(() => shown !== undefined && getTrack() !== shown && publish(), 1_000);
  return () => {
    ending.abort();
    clearInterval(timer);
    clearInterval(look);
    video.pause();
    video.srcObject = null;
    canvas.width = canvas.height = 0;
  };
}
