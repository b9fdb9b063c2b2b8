import type { CaptureSize } from '../../../statistics/mediaStatsSample.ts';

const windowMs = 1_000;

/** Tells about once a second how large and how smoothly a picture is really drawn, until the answer is called. */
export function measureRendering(video: HTMLVideoElement, tell: (render: CaptureSize) => void): () => void {
  let frames = 0;
  let since = performance.now();
  let request: number;
  const count = (now: number) => {
    frames += 1;
    if (now - since >= windowMs) {
      tell({
        width: video.videoWidth || null,
        height: video.videoHeight || null,
        frameRate: (frames * 1000) / (now - since),
      });
      frames = 0;
      since = now;
    }
    request = video.requestVideoFrameCallback(count);
  };
  request = video.requestVideoFrameCallback(count);
  return () => video.cancelVideoFrameCallback(request);
}
