import { useEffect, useEffectEvent } from 'react';
import { addLayer } from './layerStack.ts';

interface ChangeDetails {
  reason: string;
  cancel(): void;
  allowPropagation(): void;
}

/**
 * Makes a popup of the widget library a layer of the window. The library closes with Escape only what is nested in
 * the same React tree; the stack knows all layers, so the library has to leave that key alone.
 */
export function useLayer(open: boolean, onOpenChange: (open: boolean) => void) {
  const close = useEffectEvent(() => onOpenChange(false));
  useEffect(() => (open ? addLayer(() => close()) : undefined), [open]);
  return {
    open,
    onOpenChange(next: boolean, details: ChangeDetails) {
      if (details.reason !== 'escape-key') return onOpenChange(next);
      details.cancel();
      details.allowPropagation();
    },
  };
}
