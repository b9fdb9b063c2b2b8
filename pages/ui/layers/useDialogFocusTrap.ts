import { useCallback, useLayoutEffect, useRef } from 'react';
import { addLayer, isTopLayer } from '../surroundings/layerStack.ts';
import { findInitialFocus } from './initialFocus.ts';
import { findTabStops, keepTabInside } from './keepTabInside.ts';

/**
 * For dialogs with a frame of their own; others use `Dialog`. Attach the answer to the dialog's outer element.
 * The focus begins on the element marked `data-dialog-initial-focus`, stays inside, and returns afterwards.
 */
export function useDialogFocusTrap(onClose: () => void) {
  const latestClose = useRef(onClose);
  useLayoutEffect(() => {
    latestClose.current = onClose;
  });
  return useCallback((dialog: HTMLElement | null) => {
    if (!dialog) return;
    const opener = document.activeElement;
    const close = () => latestClose.current();
    const removeLayer = addLayer(close);

    const keepFocusInside = (event: KeyboardEvent) => {
      if (isTopLayer(close)) keepTabInside(event, dialog);
    };

    document.addEventListener('keydown', keepFocusInside);
    const first = findInitialFocus(dialog) ?? findTabStops(dialog)[0];
    if (!first) dialog.tabIndex = -1;
    (first ?? dialog).focus();
    return () => {
      document.removeEventListener('keydown', keepFocusInside);
      removeLayer();
      const isFocusElsewhere = document.activeElement !== document.body && !dialog.contains(document.activeElement);
      if (opener instanceof HTMLElement && !isFocusElsewhere) opener.focus();
    };
  }, []);
}
