import { createStore } from '#core/state/store.ts';

/** What came of looking at oneself, for the summary at the end. */
export interface CameraCheckSummary {
  readonly attempted: boolean;
  readonly passed: boolean;
  readonly skipped: boolean;
}

const untested: CameraCheckSummary = { attempted: false, passed: false, skipped: false };

export const cameraSummary = createStore(untested);

export const summarizeCamera = (change: Partial<CameraCheckSummary>): void =>
  cameraSummary.update(current => ({ ...current, ...change }));
