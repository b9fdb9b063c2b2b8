/** As a `ref`: whoever caused this to appear goes on there. */
export const takeFocus = (element: HTMLElement | null): void => element?.focus();

/**
 * As a `ref` of a page that opens in another one's place: what led here has gone, and the focus with it. Screen readers
 * then say the page's name.
 */
export function takeLostFocus(page: HTMLElement | null): void {
  if (document.activeElement === document.body) page?.focus({ preventScroll: true });
}
