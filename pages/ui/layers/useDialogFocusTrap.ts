import { useCallback, useLayoutEffect, useRef } from 'react';
import { addLayer, isTopLayer } from '../surroundings/layerStack.ts';
import { findInitialFocus } from './initialFocus.ts';

const focusable = 'a[href], button, input, select, textarea, [tabindex], [contenteditable="true"]';

const tabStops = (dialog: HTMLElement) =>
  Array.from(dialog.querySelectorAll<HTMLElement>(focusable)).filter(
    element => element.tabIndex >= 0 && !element.matches(':disabled') && !element.closest('[hidden], [inert]'),
  );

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
      if (event.key !== 'Tab' || !isTopLayer(close)) return;
      const stops = tabStops(dialog);
      const [from, to] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]];
      if (document.activeElement !== from && dialog.contains(document.activeElement)) return;
      event.preventDefault();
      (to ?? dialog).focus();
    };

    document.addEventListener('keydown', keepFocusInside);
    const first = findInitialFocus(dialog) ?? tabStops(dialog)[0];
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
