import type { SourceDimensions } from '#contract/exchanges/captureExchanges.ts';
import { desktopRuntimeInfo } from '#core/platform/desktopRuntimeInfo.ts';
import { createScreenProfile, type ScreenCaptureOptions, type ScreenTarget } from './screenProfiles.ts';

/** Of Electron's engine: it opens what the host has offered, without a picker of its own. */
interface DesktopConstraints {
  readonly mandatory: {
    readonly chromeMediaSource: 'desktop';
    readonly chromeMediaSourceId?: string;
    readonly maxWidth?: number;
    readonly maxHeight?: number;
    readonly maxFrameRate?: number;
  };
}

/** Opens a screen or window that the person has chosen in the application. */
export async function captureDesktopSource(
  sourceId: string,
  target: ScreenTarget,
  options: ScreenCaptureOptions,
  source: SourceDimensions | undefined,
): Promise<MediaStream> {
  const { width, height, frameRate } = createScreenProfile(target, options, source);
  const open = (withAudio: boolean) => {
    const audio: DesktopConstraints = { mandatory: { chromeMediaSource: 'desktop' } };
    const video: DesktopConstraints = {
      mandatory: {
        chromeMediaSource: 'desktop',
        chromeMediaSourceId: sourceId,
        maxWidth: width,
        maxHeight: height,
        maxFrameRate: frameRate,
      },
    };
    return navigator.mediaDevices.getUserMedia({ video, audio: withAudio && audio } as MediaStreamConstraints);
  };
  // Only Windows lets an application hear what the machine plays.
  if (!options.includeAudio || desktopRuntimeInfo.getInfo().platform !== 'windows') return open(false);
  const sound = await captureSoundOfOthers().catch(() => undefined);
  if (!sound) return open(true).catch(() => open(false));
  const stream = await open(false).catch(error => {
    sound.stop();
    throw error;
  });
  stream.addTrack(sound);
  return stream;
}

/**
 * What the machine plays but for this application: in a call, the others would hear themselves. Only the engine's newer way
 * can leave it out, and that one brings a picture too. Before Windows 11 it leaves nothing out.
 */
async function captureSoundOfOthers(): Promise<MediaStreamTrack | undefined> {
  const processing = { echoCancellation: false, noiseSuppression: false, autoGainControl: false };
  const audio = { restrictOwnAudio: true, ...processing } as MediaTrackConstraints;
  const stream = await navigator.mediaDevices.getDisplayMedia({ audio });
  for (const picture of stream.getVideoTracks()) picture.stop();
  return stream.getAudioTracks()[0];
}

/** Asks with the browser's own picker. */
export function captureBrowserDisplay(
  target: ScreenTarget,
  options: ScreenCaptureOptions,
  request: DisplayMediaStreamOptions = {},
): Promise<MediaStream> {
  const { width, height, frameRate } = createScreenProfile(target, options, undefined);
  const video = { width: { max: width }, height: { max: height }, frameRate: { max: frameRate } };
  return navigator.mediaDevices.getDisplayMedia({ video, audio: options.includeAudio, ...request });
}
