/** Where a popup opens: beside an element or at a point of the window. */
export type Anchor = Element | { x: number; y: number };

export const toLibraryAnchor = (anchor: Anchor | null | undefined) =>
  anchor instanceof Element || !anchor ? anchor : { getBoundingClientRect: () => DOMRect.fromRect(anchor) };
