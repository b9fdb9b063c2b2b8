import { type RefObject, useSyncExternalStore } from 'react';

function followFullScreen(tell: () => void): () => void {
  document.addEventListener('fullscreenchange', tell);
  return () => document.removeEventListener('fullscreenchange', tell);
}

/** Shows a part of the page alone on the whole screen. `onRefuse` hears when the platform doesn't let it. */
export function useFullScreen(frame: RefObject<HTMLElement | null>, onRefuse: () => void) {
  const isFull = useSyncExternalStore(followFullScreen, () => document.fullscreenElement !== null);
  const toggle = () => void (isFull ? document.exitFullscreen() : frame.current?.requestFullscreen())?.catch(onRefuse);
  return { isFull, toggle };
}
