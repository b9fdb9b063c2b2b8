import { useEffect, useEffectEvent } from 'react';
import { lookRegularly } from '../realtime/lookRegularly.ts';

/** Looks now and then at what nobody tells of, while the view is there. Without a pause, in milliseconds, it rests. */
export function useLookRegularly(look: () => unknown, pause: number | undefined): void {
  const latest = useEffectEvent(look);
  useEffect(() => (pause === undefined ? undefined : lookRegularly(() => latest(), pause)), [pause]);
}
