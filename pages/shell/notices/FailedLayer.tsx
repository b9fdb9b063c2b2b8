import { useEffect, useEffectEvent } from 'react';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { useShell } from '../kernel/ShellProvider.tsx';
import { systemText } from './systemText.ts';

/** In place of a layer that failed: nothing, until somebody opens one again. */
export function FailedLayer({ onRetry }: { onRetry: () => void }) {
  const { overlays } = useShell();
  const retry = useEffectEvent(onRetry);
  useEffect(() => {
    // Else it would count as open, and keep the others away.
    overlays.clear();
    pushToast(systemText('status.error'), 'error');
    return overlays.subscribe(() => retry());
  }, [overlays]);
  return null;
}
