import { scrollBehavior } from './scrollBehavior.ts';

/** Leads to a part of the page that somebody came for. It has to be able to take the focus. */
export function lookAt(element: HTMLElement | null): void {
  element?.focus({ preventScroll: true });
  element?.scrollIntoView({ block: 'nearest', behavior: scrollBehavior() });
}
