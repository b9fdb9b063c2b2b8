import type { SeriesStage } from './seriesStage.ts';

/** What the driver of a test can do on the page. */
export const createQueueTest = (stage: SeriesStage) => ({
  show(userId: string, liveSessionId: string): void {
    stage.userId = userId;
    stage.shown.set({ view: 'watch', liveSessionId });
  },
  showStudio(userId: string, liveSessionId: string): void {
    stage.userId = userId;
    stage.shown.set({ view: 'studio', liveSessionId });
  },
  showRoot(userId: string): void {
    stage.userId = userId;
    stage.shown.set({ view: 'root' });
  },
  hide: (): void => stage.shown.set({ view: 'none' }),
  counters: stage.readCounters,
  enableFixtureMedia(): void {
    stage.hasMedia = true;
  },
  emit: stage.emit,
});
