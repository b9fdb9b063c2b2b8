/**
 * Scrolls an entry into view, and again when something opens beside its column and leaves less room, as the bar of a
 * call does. Whoever has scrolled away from it meanwhile stays there. Answers the function that ends it.
 */
export function keepInView(entry: HTMLElement): () => void {
  entry.scrollIntoView({ block: 'nearest' });
  const view = entry.closest('.ui-scroll-view');
  if (!view) return () => {};
  let height = view.clientHeight;
  const observer = new ResizeObserver(() => {
    const place = entry.getBoundingClientRect();
    const { top } = view.getBoundingClientRect();
    // The height is rounded.
    const wasSeen = place.top >= top && place.bottom <= top + height + 1;
    if (wasSeen && view.clientHeight < height) entry.scrollIntoView({ block: 'nearest' });
    height = view.clientHeight;
  });
  observer.observe(view);
  return () => observer.disconnect();
}
