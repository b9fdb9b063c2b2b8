/** What lies above the page, lowest first. Escape belongs to the last one alone. */
const closers: (() => void)[] = [];

function onKeyDown(event: KeyboardEvent) {
  // Held a little long, it would also close what lies below.
  if (event.key !== 'Escape' || event.repeat || event.defaultPrevented || event.isComposing) return;
  event.preventDefault();
  closeTopLayer();
}

/** Its owner may still refuse to close. */
export const closeTopLayer = () => closers.at(-1)?.();

/** While something lies above the page, single keys belong to it. */
export const isAnyLayerOpen = (): boolean => closers.length > 0;

export const isTopLayer = (close: () => void) => closers.at(-1) === close;

/** Puts a layer on top, and answers how to take it away again. */
export function addLayer(close: () => void): () => void {
  if (!closers.length) window.addEventListener('keydown', onKeyDown);
  closers.push(close);
  return () => {
    closers.splice(closers.lastIndexOf(close), 1);
    if (!closers.length) window.removeEventListener('keydown', onKeyDown);
  };
}
