import type { SourceDimensions } from '#contract/exchanges/captureExchanges.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { browserDisplayId, screenCaptureService } from './screenCaptureService.ts';
import type { ScreenCaptureOptions, ScreenTarget } from './screenProfiles.ts';
import { captureBrowserDisplay, captureDesktopSource } from './screenShareCapture.ts';

export interface OpenedScreen {
  readonly stream: MediaStream;
  /** Unknown for windows, whose size people change as they like. */
  readonly source: SourceDimensions | undefined;
}

/** Captures what somebody has chosen. Fails as the browser does: "AbortError" means that they changed their mind. */
export async function openScreen(
  sourceId: string,
  target: ScreenTarget,
  options: ScreenCaptureOptions,
): Promise<OpenedScreen> {
  if (sourceId === browserDisplayId) return { stream: await captureBrowserDisplay(target, options), source: undefined };
  const source = screenCaptureService.getSourceDimensions(sourceId);
  const stream = await captureDesktopSource(sourceId, target, options, source);
  if (!captured.size) bridge()?.screenCapture?.onDisplayGone?.(endCapture);
  for (const video of captured.keys()) if (video.readyState === 'ended') captured.delete(video);
  for (const video of stream.getVideoTracks()) captured.set(video, sourceId);
  return { stream, source };
}

/** What is captured, and from where. */
const captured = new Map<MediaStreamTrack, string>();

/** In place of a display that is gone, Windows may show the next. */
function endCapture(goneId: string): void {
  for (const [video, sourceId] of captured) {
    if (sourceId !== goneId || video.readyState === 'ended') continue;
    video.stop();
    video.dispatchEvent(new Event('ended'));
  }
}
