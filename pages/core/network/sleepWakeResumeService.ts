import type { NetworkStatusSnapshot } from './networkStatusService.ts';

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

export declare const sleepWakeResumeService: SleepWakeResumeService;
