import { type BrowserWindow, screen, systemPreferences, type WebContents } from 'electron';
import { findLostSources } from '../capture/findLostSources.ts';
import type { MediaPowerLease } from '../capture/mediaPowerLease.ts';
import { offerSources } from '../capture/offerSources.ts';
import type { CaptureRequests, ScreenCaptureSource } from '../contract/exchanges/captureExchanges.ts';
import { type Handlers, Refusal } from '../exchanges/handlers.ts';
import type { MainWindow } from '../windows/mainWindow.ts';

interface Offer {
  requestId: string;
  expiresAt: number;
  sources: ScreenCaptureSource[];
}

const SCREEN_CAPTURE_SESSION_TTL_MS = 60_000;

export function createCaptureHandlers(
  lease: MediaPowerLease,
  mainWindow: Pick<MainWindow, 'tell'>,
): Handlers<keyof CaptureRequests> {
  /** What each page was offered last. It can choose from it once. */
  const screenCaptureSessions = new WeakMap<WebContents, Offer>();
  let offeredDisplays: ReadonlyMap<string, string> = new Map();

  screen.on('display-removed', (_event, { id }) => {
    for (const sourceId of findLostSources(offeredDisplays, `${id}`))
      mainWindow.tell('screenCaptureDisplayGone', sourceId);
  });

  return {
    async screenCaptureGetSources({ contents, window }, { requestId }) {
      if (!canEnumerateScreenCapture(window)) throw new Refusal('SCREEN_CAPTURE_USER_ACTION_REQUIRED');
      if (process.platform === 'darwin' && isScreenForbidden()) throw new Refusal('SCREEN_CAPTURE_PERMISSION_DENIED');
      const { sources, diagnostics, displayIds } = await offerSources();
      if (!sources.length) throw new Refusal('SCREEN_CAPTURE_NO_SOURCES');
      offeredDisplays = displayIds;
      screenCaptureSessions.set(contents, {
        requestId,
        sources,
        expiresAt: Date.now() + SCREEN_CAPTURE_SESSION_TTL_MS,
      });
      return { requestId, sources, diagnostics };
    },

    screenCaptureSelectSource({ contents }, { requestId, sourceId }) {
      const offer = screenCaptureSessions.get(contents);
      screenCaptureSessions.delete(contents);
      if (offer?.requestId !== requestId || Date.now() > offer.expiresAt)
        throw new Refusal('SCREEN_CAPTURE_SELECTION_EXPIRED');
      const chosen = offer.sources.find(({ id }) => id === sourceId);
      if (!chosen) throw new Refusal('SCREEN_CAPTURE_SOURCE_NOT_ALLOWED');
      const { thumbnailDataUrl: _thumbnail, appIconDataUrl: _icon, ...source } = chosen;
      return { source };
    },

    screenCaptureCancelSelection({ contents }, { requestId }) {
      if (screenCaptureSessions.get(contents)?.requestId === requestId) screenCaptureSessions.delete(contents);
      return { canceled: true };
    },

    screenCaptureSetContentProtection({ contents }, { enabled }) {
      lease.setActive(contents, enabled);
      return { enabled };
    },
  };
}

/** Only a page that the person sees may list what is on the screen. Its picker may have cost it the focus. */
function canEnumerateScreenCapture(window: BrowserWindow | null): boolean {
  if (!window || window.isDestroyed() || window.isMinimized() || !window.isVisible()) return false;
  if (!window.isFocused()) window.focus();
  return true;
}

const isScreenForbidden = () => ['denied', 'restricted'].includes(systemPreferences.getMediaAccessStatus('screen'));
