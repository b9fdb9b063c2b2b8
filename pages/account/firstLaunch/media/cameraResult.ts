import { createStore } from '#core/state/store.ts';

/** What came of looking at oneself, for the summary at the end. */
export const cameraResult = createStore<'none' | 'passed' | 'skipped'>('none');
