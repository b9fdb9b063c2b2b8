/** As a `ref`: whoever caused this to appear goes on there. */
export const takeFocus = (element: HTMLElement | null): void => element?.focus();
