export type Step = -1 | 1;

/** One turn of the wheel steps once, however many events it sends: 300 ms of rest lie between two turns. */
export function createWheelSteps(clock: () => number = () => performance.now()) {
  let last = Number.NEGATIVE_INFINITY;
  return (event: WheelEvent): Step | undefined => {
    const { deltaX, deltaY, deltaMode, ctrlKey } = event;
    if (ctrlKey || Math.abs(deltaY) <= Math.abs(deltaX)) return undefined;
    event.preventDefault();
    const now = clock();
    const hasRested = now - last >= 300;
    last = now;
    // Only pixels can be too few to mean anything.
    const isMeant = deltaMode !== 0 || Math.abs(deltaY) >= 4;
    return hasRested && isMeant ? (deltaY < 0 ? -1 : 1) : undefined;
  };
}

const elsewhere = 'input, textarea, select, [contenteditable]:not([contenteditable="false"]), [aria-haspopup], aside';

/** Whether a key is meant for the clip, and not for a field, a menu or the comments. */
export function isForViewer({ defaultPrevented, ctrlKey, metaKey, altKey, target }: KeyboardEvent, viewer: Element) {
  if (defaultPrevented || ctrlKey || metaKey || altKey || !(target instanceof Element)) return false;
  return target.contains(viewer) || (viewer.contains(target) && !target.closest(elsewhere));
}
