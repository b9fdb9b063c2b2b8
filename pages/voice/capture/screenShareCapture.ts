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
        ...{ chromeMediaSource: 'desktop', chromeMediaSourceId: sourceId },
        ...{ maxWidth: width, maxHeight: height, maxFrameRate: frameRate },
      },
    };
    return navigator.mediaDevices.getUserMedia({ video, audio: withAudio && audio } as MediaStreamConstraints);
  };
  // Only Windows lets an application hear what the machine plays.
  if (!options.includeAudio || desktopRuntimeInfo.getInfo().platform !== 'windows') return open(false);
  return open(true).catch(() => open(false));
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
