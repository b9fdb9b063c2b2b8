import { type RefObject, useEffect, useEffectEvent } from 'react';
import { addLayer, isTopLayer } from '../surroundings/layerStack.ts';
import { followMedia } from './followMedia.ts';

/** Whether an aside lies over its page, as the styles of the sheet have it. */
export const isAsideOverPage = followMedia('(width < 1100px)');

/** Lets people be rid of an aside, and gives the focus back to where they opened it. */
export function useAsideLayer(pane: RefObject<HTMLElement | null>, onClose: (() => void) | undefined): void {
  const close = useEffectEvent(() => onClose?.());
  const isClosable = onClose !== undefined;
  useEffect(() => {
    if (!isClosable) return;
    const opener = document.activeElement;
    function leave() {
      if (pane.current?.contains(document.activeElement) && opener instanceof HTMLElement) opener.focus();
      close();
    }
    function onPointerDown({ target }: PointerEvent) {
      if (!isAsideOverPage.getSnapshot() || !isTopLayer(leave) || !(target instanceof Element)) return;
      // Its own button closes it by itself.
      if (!pane.current?.contains(target) && !target.closest('[data-opens-aside], [data-beyond-layers]')) leave();
    }
    const removeLayer = addLayer(leave);
    document.addEventListener('pointerdown', onPointerDown);
    return () => {
      document.removeEventListener('pointerdown', onPointerDown);
      removeLayer();
      // It went with the focus in it, for example with its own button.
      if (document.activeElement === document.body && opener instanceof HTMLElement)
        opener.focus({ preventScroll: true });
    };
  }, [isClosable, pane]);
}
