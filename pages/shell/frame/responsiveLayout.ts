import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import type { ReadableStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';

/** Whether the window fulfils a media query. */
export function followMedia(query: string): ReadableStore<boolean> {
  const list = globalThis.matchMedia?.(query);
  return {
    getSnapshot: () => list?.matches ?? false,
    subscribe(listener) {
      const tell = () => listener(list.matches);
      list?.addEventListener('change', tell);
      return () => list?.removeEventListener('change', tell);
    },
  };
}

/** The application's own window never gets narrow enough to need another layout; a browser's does. */
export type ResponsiveLayout = 'desktop' | 'compact' | 'medium' | 'wide';

const isCompact = followMedia('(width < 768px)');
const isMedium = followMedia('(width <= 1100px)');

export function useResponsiveLayout(): ResponsiveLayout {
  const compact = useStoreValue(isCompact);
  const medium = useStoreValue(isMedium);
  if (!isWebRuntime()) return 'desktop';
  return compact ? 'compact' : medium ? 'medium' : 'wide';
}

/** For what appears with the next frame. An element that has gone by then, or isn't shown, is left alone. */
export function focusAfterFrame(element: HTMLElement | null | undefined): void {
  requestAnimationFrame(() => {
    if (element?.isConnected && element.getClientRects().length) element.focus({ preventScroll: true });
  });
}
