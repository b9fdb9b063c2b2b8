import { createRefresh } from '#core/realtime/createRefresh.ts';
import { eventService } from './eventService.ts';

const pause = 2_000;

/**
 * Reads again when an event has changed. Somebody somewhere always comments: there is one reading at a time, then a
 * pause, and none while nobody looks at the window.
 */
export function followEventNews(read: () => Promise<void>): () => void {
  const refresh = createRefresh(read, pause);
  let isBehind = false;
  function onNews(): void {
    if (document.hidden) isBehind = true;
    else void refresh();
  }
  function onVisibility(): void {
    if (document.hidden || !isBehind) return;
    isBehind = false;
    void refresh();
  }
  document.addEventListener('visibilitychange', onVisibility);
  const leave = eventService.subscribe(onNews);
  return () => {
    leave();
    document.removeEventListener('visibilitychange', onVisibility);
  };
}
