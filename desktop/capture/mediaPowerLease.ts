import { BrowserWindow, powerSaveBlocker, type WebContents } from 'electron';
import { onPageGone } from '../windows/onPageGone.ts';

interface Lease {
  /** False once the page has stopped sharing, until its throttling is as it was. */
  isActive: boolean;
  /** Whether the page is slowed down in the background when it doesn't share. */
  isThrottled: boolean;
  /** The lease has switched that off. */
  isFreed: boolean;
  stopWatching(): void;
}

export type MediaPowerLease = ReturnType<typeof createMediaPowerLease>;

/**
 * While a page shares a screen, the machine stays awake, the page works on in the background and no window of the
 * application is in the picture, which would show itself again and again. What the system refuses is tried again at the
 * next change and never ends a share.
 */
export function createMediaPowerLease() {
  const leases = new Map<WebContents, Lease>();
  let isSuspended = false;
  let isProtected = false;
  let block: number | undefined;

  const isHeld = () => [...leases.values()].some(({ isActive }) => isActive);

  function setActive(page: WebContents, active: boolean) {
    const lease = leases.get(page);
    if (active && !page.isDestroyed()) {
      if (!lease?.isActive) leases.set(page, take(page, lease));
    } else if (lease?.isActive) {
      lease.isActive = false;
      lease.stopWatching();
    }
    reconcile();
  }

  function take(page: WebContents, before: Lease | undefined): Lease {
    return {
      isThrottled: before?.isThrottled ?? page.getBackgroundThrottling(),
      isFreed: before?.isFreed ?? false,
      isActive: true,
      stopWatching: onPageGone(page, () => setActive(page, false)),
    };
  }

  function reconcile() {
    for (const [page, lease] of leases) {
      const isFreed = lease.isActive && lease.isThrottled && !isSuspended;
      const isDone =
        page.isDestroyed() || lease.isFreed === isFreed || attempt(() => page.setBackgroundThrottling(!isFreed));
      if (isDone) lease.isFreed = isFreed;
      if (isDone && !lease.isActive) leases.delete(page);
    }
    if (isProtected !== isHeld()) {
      isProtected = isHeld();
      BrowserWindow.getAllWindows().forEach(protect);
    }
    keepAwake(isHeld() && !isSuspended);
  }

  function protect(window: BrowserWindow) {
    attempt(() => window.setContentProtection(isProtected));
  }

  function keepAwake(wanted: boolean) {
    attempt(() => {
      const running = block !== undefined && powerSaveBlocker.isStarted(block) ? block : undefined;
      if (wanted) block = running ?? powerSaveBlocker.start('prevent-app-suspension');
      else if (running !== undefined) powerSaveBlocker.stop(running);
    });
  }

  return {
    setActive,
    releaseAll() {
      for (const page of [...leases.keys()]) setActive(page, false);
    },
    /** For each window that opens. */
    protectNew(window: BrowserWindow) {
      if (isProtected) protect(window);
    },
    suspend() {
      isSuspended = true;
      reconcile();
    },
    resume() {
      isSuspended = false;
      reconcile();
    },
  };
}

function attempt(change: () => void): boolean {
  try {
    change();
    return true;
  } catch (error) {
    console.warn('Sharing a screen goes on without:', error);
    return false;
  }
}
