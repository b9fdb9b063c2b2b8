/** What a preview really shows. */
export interface ShownPreview {
  readonly readyState: MediaStreamTrackState;
  readonly videoWidth: number;
  readonly videoHeight: number;
}

const patienceMs = 5_000;

/** Shows a capture. Answers once its first picture is there, and fails when none comes. */
export async function attachPreviewStream(video: HTMLVideoElement, stream: MediaStream): Promise<ShownPreview> {
  video.srcObject = stream;
  await Promise.race([video.play(), refuseLater()]);
  const [track] = stream.getVideoTracks();
  if (!track || !video.videoWidth) throw new Error('The preview shows no picture');
  return { readyState: track.readyState, videoWidth: video.videoWidth, videoHeight: video.videoHeight };
}

/** Takes a capture off its element again. What shows another one by now is left alone. */
export function detachPreviewStream(video?: HTMLVideoElement | null, stream?: MediaStream | null): void {
  if (video && stream && video.srcObject === stream) video.srcObject = null;
}

const refuseLater = () =>
  new Promise<never>((_resolve, reject) => {
    setTimeout(() => reject(new Error('The preview did not begin')), patienceMs);
  });
