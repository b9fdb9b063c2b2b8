export type CaptureFailureCode =
  | 'SCREEN_CAPTURE_UNAVAILABLE'
  | 'SCREEN_CAPTURE_PERMISSION_DENIED'
  | 'SCREEN_CAPTURE_NO_SOURCES'
  | 'SCREEN_CAPTURE_FAILED';

export interface ScreenCaptureFailure {
  readonly ok: false;
  readonly error: CaptureFailureCode;
  readonly message: string;
  /** What helps. */
  readonly guidance: string;
  readonly retryable: boolean;
}

const refuse =
  (error: CaptureFailureCode, retryable: boolean) =>
  (message: string, guidance: string): ScreenCaptureFailure => ({ ok: false, error, message, guidance, retryable });

const unavailable = refuse('SCREEN_CAPTURE_UNAVAILABLE', false);
const failed = refuse('SCREEN_CAPTURE_FAILED', true);

/** Why a source shows nothing. Who tries one out reads words of that place, chosen by the code. */
export const captureFailures = {
  withoutDesktop: unavailable(
    'Native desktop capture is unavailable in this window.',
    'Open Corvela to preview a screen or window source.',
  ),
  expiredSource: failed(
    'The selected screen source is invalid or expired.',
    'Refresh sources and choose the screen or window again.',
  ),
  noPicture: failed(
    'Desktop capture returned no live video track.',
    'Choose the screen or window again, then retry preview.',
  ),
  noPreview: failed(
    'Corvela could not open a local preview for that source.',
    'Close other capture sessions, refresh sources, and try again.',
  ),
  hostPickerOnly: unavailable(
    'Use the native screen picker in the desktop app.',
    'The desktop application shares the sources that it lists itself, not those of a browser.',
  ),
  noBrowserCapture: unavailable(
    'Screen capture is unavailable in this browser.',
    'Use a browser that supports display media, or open Corvela.',
  ),
  browserRefused: refuse('SCREEN_CAPTURE_PERMISSION_DENIED', true)(
    'Screen share permission was denied or cancelled.',
    'Allow screen sharing when the browser prompts, then try again.',
  ),
  browserFailed: failed(
    'Corvela could not start browser screen capture.',
    'Retry after closing other capture sessions.',
  ),
};
