import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { followMedia } from '#ui/layout/followMedia.ts';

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
