import { type RefObject, useEffect, useState } from 'react';

type Listener = (isNear: boolean) => void;

type Watch = ReturnType<typeof createWatch>;

/** One observer for each list and margin, as a long list has many elements to watch. */
const watches = new WeakMap<Element | Document, Map<number, Watch>>();

function createWatch(list: Element | Document, margin: number) {
  const listeners = new Map<Element, Listener>();
  const tell = (entries: IntersectionObserverEntry[]) => {
    for (const { target, isIntersecting } of entries) listeners.get(target)?.(isIntersecting);
  };
  return {
    listeners,
    observer: new IntersectionObserver(tell, { root: list, rootMargin: `${margin}px`, scrollMargin: `${margin}px` }),
  };
}

/** For whoever needs to know without drawing anything. The answer ends it. */
export function watchNearness(element: Element, margin: number, listener: Listener): () => void {
  // Seen from the window, what stands around a list would cut off the margin. A list itself is never inside itself.
  const list = element.parentElement?.closest('.ui-scroll-view') ?? document;
  const ofList = watches.get(list) ?? new Map<number, Watch>();
  watches.set(list, ofList);
  const watch = ofList.get(margin) ?? createWatch(list, margin);
  ofList.set(margin, watch);
  watch.listeners.set(element, listener);
  watch.observer.observe(element);
  return () => {
    watch.listeners.delete(element);
    watch.observer.unobserve(element);
  };
}

interface NearViewOptions {
  /** How far outside the visible part of its list an element counts as near, in pixels. */
  readonly margin?: number;
  /** Having been near once is enough. */
  readonly once?: boolean;
  /** While there is nothing to watch for, the element doesn't count as near. */
  readonly disabled?: boolean;
}

/** Whether people see an element, or are about to. Each element belongs to one user of it. */
export function useNearView(
  ref: RefObject<Element | null>,
  { margin = 0, once = false, disabled = false }: NearViewOptions = {},
): boolean {
  const [isNear, setNear] = useState(false);
  const isSettled = disabled || (once && isNear);
  useEffect(() => {
    const element = ref.current;
    return element && !isSettled ? watchNearness(element, margin, setNear) : undefined;
  }, [ref, margin, isSettled]);
  return isNear && !disabled;
}
