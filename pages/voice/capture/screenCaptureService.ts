import type { DesktopBridge } from '#contract/bridge.ts';
import {
  type CaptureDiagnostics,
  isSafeScreenCaptureSourceId,
  type ScreenCaptureSource,
  type SourceDimensions,
} from '#contract/exchanges/captureExchanges.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { captureFailures, type ScreenCaptureFailure } from './captureFailures.ts';
import { explainHostRefusal, pickerFailures } from './pickerFailures.ts';
import { type ScreenCaptureOptions, type ScreenTarget, toSize } from './screenProfiles.ts';
import { captureBrowserDisplay, captureDesktopSource } from './screenShareCapture.ts';

/** Stands for the picker of a browser, which shows its sources to nobody else. */
export const browserDisplayId = 'browser:display';

type ChosenSource = Omit<ScreenCaptureSource, 'thumbnailDataUrl' | 'appIconDataUrl'>;

type Listing = {
  readonly ok: true;
  readonly requestId: string;
  readonly sources: readonly ScreenCaptureSource[];
  readonly diagnostics: CaptureDiagnostics;
};
type Capture = { readonly ok: true; readonly stream: MediaStream };

export interface ScreenCaptureService {
  /** What can be shared now. The host keeps the list for a minute, and takes one choice from it. */
  listSources(): Promise<Listing | ScreenCaptureFailure>;
  selectSource(
    requestId: string,
    sourceId: string,
  ): Promise<{ readonly ok: true; readonly source: ChosenSource } | ScreenCaptureFailure>;
  /** For pickers that close without a choice. */
  cancelSelection(requestId: string): Promise<void>;
  acquireDesktopSourceMedia(
    sourceId: string,
    options?: Partial<ScreenCaptureOptions>,
    target?: ScreenTarget,
  ): Promise<Capture | ScreenCaptureFailure>;
  acquireBrowserDisplayMedia(
    request?: DisplayMediaStreamOptions,
    options?: Partial<ScreenCaptureOptions>,
    target?: ScreenTarget,
  ): Promise<Capture | ScreenCaptureFailure>;
  /** Of a source that was chosen or captured before, where they are known. */
  getSourceDimensions(sourceId: string): SourceDimensions | undefined;
}

const browserSource: ScreenCaptureSource = {
  id: browserDisplayId,
  name: 'Windows screen & window picker',
  type: 'screen',
  thumbnailDataUrl: null,
  appIconDataUrl: null,
};
const mostSources = 50;
const plain = { includeAudio: false, frameRate: 30, content: 'text' } as const;

export function createScreenCaptureService(getBridge: () => Partial<DesktopBridge> | undefined): ScreenCaptureService {
  const dimensions = new Map<string, SourceDimensions>();
  const host = () => getBridge()?.screenCapture;
  const canAskBrowser = () => Boolean(globalThis.navigator?.mediaDevices?.getDisplayMedia);

  return {
    async listSources() {
      const requestId = crypto.randomUUID();
      const capture = host();
      if (!capture) {
        if (getBridge()) return pickerFailures.withoutHost();
        if (!canAskBrowser()) return pickerFailures.unsupported();
        const diagnostics = { displayCount: 0, screenSourceCount: 0, windowSourceCount: 0, incompleteDisplays: false };
        return { ok: true, requestId, sources: [browserSource], diagnostics };
      }
      const answer = await capture.getSources({ requestId, userInitiated: true }).catch(() => undefined);
      if (!answer?.ok) return explainHostRefusal(answer?.error, getBridge()?.getRuntimeInfo?.().platform ?? 'unknown');
      const sources = answer.sources.filter(isSource).slice(0, mostSources);
      if (!sources.length) return pickerFailures.noSafeSources();
      return { ok: true, requestId: answer.requestId, sources, diagnostics: answer.diagnostics };
    },

    async selectSource(requestId, sourceId) {
      const capture = host();
      if (!capture) {
        if (sourceId !== browserDisplayId) return pickerFailures.withoutValidation();
        return canAskBrowser() ? { ok: true, source: browserSource } : pickerFailures.browserUnavailable();
      }
      const answer = await capture.selectSource({ requestId, sourceId }).catch(() => undefined);
      if (!answer?.ok)
        return answer?.error === 'SCREEN_CAPTURE_SELECTION_EXPIRED'
          ? pickerFailures.expired()
          : pickerFailures.notConfirmed();
      const { source } = answer;
      if (!isSource({ ...source, thumbnailDataUrl: null, appIconDataUrl: null })) return pickerFailures.invalidSource();
      if (source.sourceDimensions) dimensions.set(source.id, source.sourceDimensions);
      return { ok: true, source };
    },

    async cancelSelection(requestId) {
      await host()
        ?.cancelSelection({ requestId })
        .catch(() => undefined);
    },

    async acquireDesktopSourceMedia(sourceId, options, target = 'auto') {
      if (!host()) return captureFailures.withoutDesktop;
      if (!isSafeScreenCaptureSourceId(sourceId)) return captureFailures.expiredSource;
      const wanted = { ...plain, ...options, includeAudio: options?.includeAudio === true };
      try {
        const stream = await captureDesktopSource(sourceId, target, wanted, dimensions.get(sourceId));
        if (stream.getVideoTracks()[0]?.readyState === 'live') return { ok: true, stream };
        for (const track of stream.getTracks()) track.stop();
        return captureFailures.noPicture;
      } catch {
        return captureFailures.noPreview;
      }
    },

    async acquireBrowserDisplayMedia(request, options, target = 'auto') {
      if (host()) return captureFailures.hostPickerOnly;
      if (!canAskBrowser()) return captureFailures.noBrowserCapture;
      try {
        const stream = await captureBrowserDisplay(target, { ...plain, ...options }, request);
        const size = toSize(stream.getVideoTracks()[0]?.getSettings() ?? {});
        if (size) dimensions.set(browserDisplayId, size);
        return { ok: true, stream };
      } catch (error) {
        const isRefused = error instanceof Error && ['NotAllowedError', 'PermissionDeniedError'].includes(error.name);
        return isRefused ? captureFailures.browserRefused : captureFailures.browserFailed;
      }
    },

    getSourceDimensions: sourceId => dimensions.get(sourceId),
  };
}

export const screenCaptureService = createScreenCaptureService(bridge);

const isPicture = (value: unknown) => value === null || (typeof value === 'string' && value.startsWith('data:image/'));

const isSource = (value: unknown): value is ScreenCaptureSource =>
  isRecord(value) &&
  isSafeScreenCaptureSourceId(value.id) &&
  (value.type === 'screen' || value.type === 'window') &&
  typeof value.name === 'string' &&
  isPicture(value.thumbnailDataUrl) &&
  isPicture(value.appIconDataUrl);
