import type { RuntimeInfo } from '#contract/bridge.ts';

export type CaptureFailureCode =
  | 'SCREEN_CAPTURE_UNAVAILABLE'
  | 'SCREEN_CAPTURE_PERMISSION_DENIED'
  | 'SCREEN_CAPTURE_NO_SOURCES'
  | 'SCREEN_CAPTURE_FAILED';

/** Pickers show by its code what is wrong, and offer another try where one can help. */
export interface ScreenCaptureFailure {
  readonly ok: false;
  readonly error: CaptureFailureCode;
  readonly message: string;
  readonly guidance: string;
  readonly retryable: boolean;
}

const refuse =
  (error: CaptureFailureCode, retryable: boolean) =>
  (message: string, guidance: string): ScreenCaptureFailure => ({ ok: false, error, message, guidance, retryable });

const unavailable = refuse('SCREEN_CAPTURE_UNAVAILABLE', false);
const failed = refuse('SCREEN_CAPTURE_FAILED', true);
const chooseAgain = 'Choose the screen or window again before starting share.';

export const captureFailures = {
  withoutHost: refuse('SCREEN_CAPTURE_UNAVAILABLE', true)(
    'Native screen capture is unavailable in this Corvela window.',
    'Quit Corvela completely and open the installed application again. A browser preview cannot list windows.',
  ),
  unsupported: unavailable(
    'Screen capture is unavailable in this runtime.',
    'Open Corvela to list every monitor, or use a browser that supports screen sharing.',
  ),
  noSafeSources: refuse('SCREEN_CAPTURE_NO_SOURCES', true)(
    'No safe shareable sources were returned.',
    'Try loading sources again after opening the screen or window you want to share.',
  ),
  browserUnavailable: unavailable(
    'Browser screen sharing is unavailable.',
    'Use a supported browser or the Corvela desktop app.',
  ),
  withoutValidation: unavailable(
    'Screen source validation is unavailable.',
    'Restart Corvela as the desktop application and choose the source again.',
  ),
  expired: failed('The screen source selection expired.', chooseAgain),
  notConfirmed: failed('Corvela could not validate the selected source.', chooseAgain),
  invalidSource: failed('Corvela rejected an invalid screen source.', chooseAgain),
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

type HostPlatform = RuntimeInfo['platform'] | 'unknown';

/** Why the host has listed nothing. Without an answer from it there is no code. */
export function explainHostRefusal(code: string | undefined, platform: HostPlatform): ScreenCaptureFailure {
  const guidance = guide(code, platform);
  switch (code) {
    case 'SCREEN_CAPTURE_PERMISSION_DENIED':
      return refuse(code, true)('Screen recording permission is required.', guidance);
    case 'SCREEN_CAPTURE_NO_SOURCES':
      return refuse(code, true)('No shareable screens or windows were found.', guidance);
    case 'SCREEN_CAPTURE_USER_ACTION_REQUIRED':
      return failed('Corvela needs the desktop window focused to list screens and windows.', guidance);
    default:
      return failed('Corvela could not load screen capture sources.', guidance);
  }
}

function guide(code: string | undefined, platform: HostPlatform): string {
  const needsFocus = code === 'SCREEN_CAPTURE_USER_ACTION_REQUIRED';
  if (platform === 'darwin' && code === 'SCREEN_CAPTURE_PERMISSION_DENIED')
    return 'Open System Settings > Privacy & Security > Screen Recording, enable Corvela, then restart Corvela and try again.';
  if (platform === 'linux')
    return 'Check your desktop portal or Wayland screen-sharing permission, then try loading sources again.';
  if (platform === 'win32')
    return needsFocus
      ? 'Click inside the Corvela window, then try loading sources again.'
      : 'Close protected windows, confirm a display is connected, then try loading sources again.';
  return needsFocus
    ? 'Focus the Corvela window, then try loading sources again.'
    : 'Review system screen-recording permissions and try again.';
}
