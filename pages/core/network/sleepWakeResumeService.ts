import { bridge } from '../bridge/bridge.ts';
import { loggingService } from '../logging/loggingService.ts';
import { createListeners } from '../state/listeners.ts';
import { type NetworkStatusService, type NetworkStatusSnapshot, networkStatusService } from './networkStatusService.ts';

export interface ResumeEvent {
  reason: 'visibility_visible' | 'window_focus' | 'browser_online' | 'native_resume' | 'manual';
  timestamp: string;
  network: NetworkStatusSnapshot;
}

/** Tells who has to refresh that the page is back from sleep, from being hidden or from being offline. */
export interface SleepWakeResumeService {
  start(): () => void;
  stop(): void;
  onResume(listener: (event: ResumeEvent) => void): () => void;
  triggerManualResume(): void;
}

const quietPeriod = 2_500;

export function createSleepWakeResumeService(
  network: Pick<NetworkStatusService, 'start' | 'checkBackendHealth' | 'getSnapshot'>,
): SleepWakeResumeService {
  const listeners = createListeners<ResumeEvent>();
  let stopListening: (() => void) | undefined;
  let lastCheck = Number.NEGATIVE_INFINITY;
  let timer: ReturnType<typeof setTimeout> | undefined;

  /** The first signal after a quiet period checks at once; those that follow share one check, with the last reason. */
  function trigger(reason: ResumeEvent['reason']): void {
    clearTimeout(timer);
    // The clock may have been set back since.
    const passed = Math.abs(Date.now() - lastCheck);
    if (passed >= quietPeriod) void check(reason);
    else timer = setTimeout(() => check(reason), quietPeriod - passed);
  }

  async function check(reason: ResumeEvent['reason']): Promise<void> {
    lastCheck = Date.now();
    const snapshot = await network.checkBackendHealth();
    const event: ResumeEvent = { reason, timestamp: new Date().toISOString(), network: snapshot };
    loggingService.logInfo('Desktop resume handling completed', { ...event }, 'sleep-wake');
    listeners.tell(event);
  }

  function stop(): void {
    stopListening?.();
    stopListening = undefined;
    clearTimeout(timer);
  }

  return {
    start() {
      if (stopListening) return () => {};
      // The connection is watched for the rest of the page's life, whoever stops this service.
      network.start();
      const ended = new AbortController();
      const { signal } = ended;
      const onVisible = () => document.visibilityState === 'visible' && trigger('visibility_visible');
      document.addEventListener('visibilitychange', onVisible, { signal });
      // A window that only lay behind another one has missed nothing while news arrived.
      const onFocus = () => network.getSnapshot().realtime !== 'healthy' && trigger('window_focus');
      window.addEventListener('focus', onFocus, { signal });
      window.addEventListener('online', () => trigger('browser_online'), { signal });
      const leaveHost = bridge()?.power?.onResume(() => trigger('native_resume'));
      stopListening = () => {
        ended.abort();
        leaveHost?.();
      };
      return stop;
    },
    stop,
    onResume: listeners.add,
    triggerManualResume: () => trigger('manual'),
  };
}

export const sleepWakeResumeService = createSleepWakeResumeService(networkStatusService);
