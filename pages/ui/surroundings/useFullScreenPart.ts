import { useSyncExternalStore } from 'react';

function follow(tell: () => void): () => void {
  document.addEventListener('fullscreenchange', tell);
  return () => document.removeEventListener('fullscreenchange', tell);
}

/** The part of the page that is alone on the whole screen. Null while none is. */
export const useFullScreenPart = (): HTMLElement | null =>
  useSyncExternalStore(follow, () => document.fullscreenElement as HTMLElement | null);
