import type { RefObject } from 'react';
import { useFullScreenPart } from '#ui/surroundings/useFullScreenPart.ts';

/** Shows a part of the page alone on the whole screen. `onRefuse` hears when the platform doesn't let it. */
export function useFullScreen(frame: RefObject<HTMLElement | null>, onRefuse: () => void) {
  const isFull = useFullScreenPart() !== null;
  const toggle = () => void (isFull ? document.exitFullscreen() : frame.current?.requestFullscreen())?.catch(onRefuse);
  return { isFull, toggle };
}
