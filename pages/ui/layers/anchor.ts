/** Where a popup opens: beside an element or at a point of the window. */
export type Anchor = Element | { x: number; y: number };

export const toLibraryAnchor = (anchor: Anchor | null | undefined) =>
  anchor instanceof Element || !anchor ? anchor : { getBoundingClientRect: () => DOMRect.fromRect(inWindow(anchor)) };

/** The window may have become smaller since, and what is open there comes along. */
const inWindow = ({ x, y }: { x: number; y: number }) => ({
  x: Math.min(x, window.innerWidth),
  y: Math.min(y, window.innerHeight),
});
