import { setImmediate as nextTurn } from 'node:timers/promises';
import { type DesktopCapturerSource, type NativeImage, screen } from 'electron';
import {
  type CaptureDiagnostics,
  isSafeScreenCaptureSourceId,
  type ScreenCaptureSource,
} from '../contract/exchanges/captureExchanges.ts';
import { timeIpc } from '../health/processHealth.ts';
import { getScreenCaptureSourceDimensions, labelScreenCaptureSource } from './describeSource.ts';
import { listDesktopCapturerSources } from './listDesktopCapturerSources.ts';

const MAX_SCREEN_CAPTURE_SOURCES = 80;
const MAX_SCREEN_CAPTURE_DATA_URL_LENGTH = 512 * 1024;

/** What a person can share: every display, and windows as far as there is room. */
export async function offerSources(): Promise<{
  sources: ScreenCaptureSource[];
  diagnostics: CaptureDiagnostics;
  /** By the source that shows it. */
  displayIds: ReadonlyMap<string, string>;
}> {
  const found = await timeIpc('screen_source_enumeration', listDesktopCapturerSources);
  const safe = found.filter(({ id }) => isSafeScreenCaptureSourceId(id));
  const screens = safe.filter(({ id }) => id.startsWith('screen:'));
  const windows = safe
    .filter(({ id }) => id.startsWith('window:'))
    .slice(0, Math.max(0, MAX_SCREEN_CAPTURE_SOURCES - screens.length));
  const displays = screen.getAllDisplays();
  const primary = screen.getPrimaryDisplay().id;

  const sources: ScreenCaptureSource[] = [];
  for (const source of [...screens, ...windows]) {
    const sourceDimensions = getScreenCaptureSourceDimensions(source, displays);
    sources.push({
      id: source.id,
      name: labelScreenCaptureSource(source, displays, primary),
      type: source.id.startsWith('screen:') ? 'screen' : 'window',
      ...picturesOf(source),
      ...(sourceDimensions && { sourceDimensions }),
    });
    // To write eighty pictures at a stretch would hold up everything else.
    await nextTurn();
  }
  return {
    sources,
    displayIds: new Map(screens.map(({ id, display_id }) => [id, display_id.trim()])),
    diagnostics: {
      displayCount: displays.length,
      screenSourceCount: screens.length,
      windowSourceCount: windows.length,
      incompleteDisplays: process.platform === 'win32' && displays.length > screens.length,
    },
  };
}

const picturesOf = ({ thumbnail, appIcon }: DesktopCapturerSource) => ({
  thumbnailDataUrl: boundedCaptureDataUrl(thumbnail),
  appIconDataUrl: boundedCaptureDataUrl(appIcon),
});

function boundedCaptureDataUrl(image: NativeImage | null): string | null {
  const url = image && !image.isEmpty() ? image.toDataURL() : '';
  return url.startsWith('data:image/png;base64,') && url.length <= MAX_SCREEN_CAPTURE_DATA_URL_LENGTH ? url : null;
}
