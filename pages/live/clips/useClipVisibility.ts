import { useEffect, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { pageVisibility } from './parts/pageVisibility.ts';

/** People see a film once nearly half of it is in view. */
const threshold = 0.45;

/** The first is the `ref` of the element, the second whether people see it: never in a window that is hidden. */
export function useClipVisibility(): [observe: (element: Element | null) => void, isVisible: boolean] {
  const [element, observe] = useState<Element | null>(null);
  const [seen, setSeen] = useState<Element | null>(null);
  const isPageVisible = useStoreValue(pageVisibility);
  useEffect(() => {
    if (!element || !isPageVisible) return;
    const observer = new IntersectionObserver(entries => setSeen(entries.at(-1)?.isIntersecting ? element : null), {
      threshold,
    });
    observer.observe(element);
    return () => observer.disconnect();
  }, [element, isPageVisible]);
  return [observe, isPageVisible && element !== null && seen === element];
}
