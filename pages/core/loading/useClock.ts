import { useSyncExternalStore } from 'react';
import { lookRegularly } from '../realtime/lookRegularly.ts';

const minute = 60_000;
const everyMinute = (look: () => void) => lookRegularly(look, minute);

/** What `read` makes of the time. It is asked every minute while the window is seen, and draws anew with another answer. */
export const useClock = <Answer extends string | number>(read: () => Answer): Answer =>
  useSyncExternalStore(everyMinute, read);

/** For whoever counts down, or tells what goes on. */
export const thisMinute = (): number => Math.floor(Date.now() / minute);
