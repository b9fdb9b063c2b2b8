import { type RefObject, useEffect, useState } from 'react';

type Listener = (isNear: boolean) => void;

/** One observer for each margin serves the whole window, as a long list has many elements to watch. */
const watches = new Map<number, ReturnType<typeof createWatch>>();

function createWatch(margin: number) {
  const listeners = new Map<Element, Listener>();
  const tell = (entries: IntersectionObserverEntry[]) => {
    for (const { target, isIntersecting } of entries) listeners.get(target)?.(isIntersecting);
  };
  // Lists scroll in panes of their own, which "rootMargin" does not reach.
  return { listeners, observer: new IntersectionObserver(tell, { scrollMargin: `${margin}px` }) };
}

/** For whoever needs to know without drawing anything. The answer ends it. */
export function watchNearness(element: Element, margin: number, listener: Listener): () => void {
  const watch = watches.get(margin) ?? createWatch(margin);
  watches.set(margin, watch);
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
