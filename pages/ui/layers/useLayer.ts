import { useEffect, useEffectEvent } from 'react';
import { addLayer } from '../surroundings/layerStack.ts';
import type { Anchor } from './anchor.ts';

interface ChangeDetails {
  reason: string;
  event: Event;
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

/**
 * Whether somebody pressed beside a layer to be rid of it. Its opener closes it by itself, the buttons marked
 * `data-beyond-layers` have nothing to do with it, and whoever opens it with a double click presses once more.
 */
const isMeantToClose = (event: Event, opener: Anchor | null | undefined) => {
  if (event instanceof MouseEvent && event.detail > 1) return false;
  const { target } = event;
  return (
    !(target instanceof Element) ||
    !(target.closest('[data-beyond-layers]') || (opener instanceof Element && opener.contains(target)))
  );
};

/** Makes a popup of the widget library a layer of the window. */
export function useLayer(
  open: boolean,
  onOpenChange: (open: boolean, isPressBeside?: boolean) => void,
  opener?: Anchor | null,
) {
  const close = useEffectEvent(() => onOpenChange(false));
  useEffect(() => (open ? addLayer(() => close()) : undefined), [open]);
  return {
    open,
    onOpenChange(next: boolean, details: ChangeDetails) {
      if (leaveEscapeToStack(details)) return;
      const isPressBeside = details.reason === 'outside-press';
      if (isPressBeside && !isMeantToClose(details.event, opener)) details.cancel();
      else onOpenChange(next, isPressBeside);
    },
  };
}
