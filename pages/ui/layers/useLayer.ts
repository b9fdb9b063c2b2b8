import { useEffect, useEffectEvent } from 'react';
import { addLayer } from './layerStack.ts';

interface ChangeDetails {
  reason: string;
  cancel(): void;
  allowPropagation(): void;
}

/**
 * The widget library answers Escape by itself, but knows only what is nested in one React tree. The stack knows all
 * layers: this keeps the library from acting on that key, and answers whether it was the reason.
 */
export function leaveEscapeToStack(details: ChangeDetails): boolean {
  if (details.reason !== 'escape-key') return false;
  details.cancel();
  details.allowPropagation();
  return true;
}

/** Makes a popup of the widget library a layer of the window. */
export function useLayer(open: boolean, onOpenChange: (open: boolean) => void) {
  const close = useEffectEvent(() => onOpenChange(false));
  useEffect(() => (open ? addLayer(() => close()) : undefined), [open]);
  return {
    open,
    onOpenChange(next: boolean, details: ChangeDetails) {
      if (!leaveEscapeToStack(details)) onOpenChange(next);
    },
  };
}
