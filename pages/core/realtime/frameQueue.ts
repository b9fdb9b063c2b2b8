const frame = 16;

/** Hands on what comes: the first at once, and what follows in a burst together, once a frame. */
export function createFrameQueue<Item>(handle: (items: readonly Item[]) => void) {
  let waiting: Item[] = [];
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isOver = false;
  function flush(): void {
    timer = undefined;
    if (!waiting.length) return;
    const items = waiting;
    waiting = [];
    timer = setTimeout(flush, frame);
    handle(items);
  }
  return {
    add(item: Item): void {
      if (isOver) return;
      waiting.push(item);
      if (timer === undefined) flush();
    },
    /** What still waits is dropped, and so is what comes late. */
    stop(): void {
      isOver = true;
      waiting = [];
      clearTimeout(timer);
    },
  };
}
