import type { ReadableStore } from '../state/store.ts';
import { lookRegularly } from './lookRegularly.ts';

const minute = 60_000;
const getSnapshot = () => Math.floor(Date.now() / minute);

/** The minute that it is, while the window is seen. Whoever shows how soon or how long ago something is follows it. */
export const clock: ReadableStore<number> = {
  getSnapshot,
  subscribe: listener => lookRegularly(() => listener(getSnapshot()), minute),
};
