import type { RefObject } from 'react';

export const findInitialFocus = (layer: Element | null) =>
  layer?.querySelector<HTMLElement>('[data-dialog-initial-focus]');

/** For the widget library: the marked element, else the one that the library finds. */
export const initialFocusIn = (layer: RefObject<Element | null>) => () => findInitialFocus(layer.current) ?? true;
