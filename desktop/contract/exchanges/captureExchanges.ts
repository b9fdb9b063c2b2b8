import type { Payloads } from './exchange.ts';
import { hasOnlyKeys, isBoolean, isRecord, isText } from './reader.ts';

export interface ScreenCaptureSource {
  /** "screen:" or "window:", then the shell's own identifier. */
  id: string;
  name: string;
  type: 'screen' | 'window';
  thumbnailDataUrl: string | null;
  appIconDataUrl: string | null;
  /** In physical pixels, for whole screens only. */
  sourceDimensions?: SourceDimensions;
}

export interface SourceDimensions {
  width: number;
  height: number;
}

type SelectedCaptureSource = Omit<ScreenCaptureSource, 'thumbnailDataUrl' | 'appIconDataUrl'>;

export interface CaptureDiagnostics {
  displayCount: number;
  screenSourceCount: number;
  windowSourceCount: number;
  /** The system lists fewer screens than there are. */
  incompleteDisplays: boolean;
}

export interface CaptureRequests {
  screenCaptureGetSources(request: { requestId: string; userInitiated: true }): {
    requestId: string;
    sources: ScreenCaptureSource[];
    diagnostics: CaptureDiagnostics;
  };
  screenCaptureSelectSource(selection: { requestId: string; sourceId: string }): { source: SelectedCaptureSource };
  screenCaptureCancelSelection(request: { requestId: string }): { canceled: true };
  screenCaptureSetContentProtection(change: { enabled: boolean }): { enabled: boolean };
}

const requestId = /^[\da-f-]{16,64}$/i;

/** Windows names its displays with backslashes and dots. */
const sourceId = /^(?:screen|window):[\w:\\.-]{1,240}$/;

const isRequestId = (value: unknown): value is string => isText(value) && requestId.test(value);

export const isSafeScreenCaptureSourceId = (value: unknown): value is string => isText(value) && sourceId.test(value);

function parseScreenCaptureListPayload(value: unknown) {
  if (!isRecord(value) || !hasOnlyKeys(value, 'requestId', 'userInitiated')) return null;
  if (!isRequestId(value.requestId) || value.userInitiated !== true) return null;
  return { requestId: value.requestId, userInitiated: true as const };
}

function parseScreenCaptureSelectionPayload(value: unknown) {
  if (!isRecord(value) || !hasOnlyKeys(value, 'requestId', 'sourceId')) return null;
  if (!isRequestId(value.requestId) || !isSafeScreenCaptureSourceId(value.sourceId)) return null;
  return { requestId: value.requestId, sourceId: value.sourceId };
}

function parseScreenCaptureCancelPayload(value: unknown) {
  if (!isRecord(value) || !hasOnlyKeys(value, 'requestId')) return null;
  return isRequestId(value.requestId) ? { requestId: value.requestId } : null;
}

function parseMediaPowerEnabled(value: unknown) {
  const enabled = isRecord(value) ? value.enabled : value;
  return isBoolean(enabled) ? { enabled } : null;
}

export const capturePayloads: Payloads<CaptureRequests> = {
  screenCaptureGetSources: { read: parseScreenCaptureListPayload, refusal: 'SCREEN_CAPTURE_USER_ACTION_REQUIRED' },
  screenCaptureSelectSource: {
    read: parseScreenCaptureSelectionPayload,
    refusal: 'INVALID_SCREEN_CAPTURE_SELECTION',
  },
  screenCaptureCancelSelection: { read: parseScreenCaptureCancelPayload, refusal: 'INVALID_SCREEN_CAPTURE_CANCEL' },
  screenCaptureSetContentProtection: {
    read: parseMediaPowerEnabled,
    refusal: 'INVALID_SCREEN_CAPTURE_PROTECTION',
  },
};
