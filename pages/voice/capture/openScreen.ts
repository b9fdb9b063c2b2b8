import type { SourceDimensions } from '#contract/exchanges/captureExchanges.ts';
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
  return { stream: await captureDesktopSource(sourceId, target, options, source), source };
}
