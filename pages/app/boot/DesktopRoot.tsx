import { type ComponentType, useEffect, useSyncExternalStore } from 'react';
import { isCompanionWindow } from '#core/backend/pageRuntime.ts';
import { runtimeTelemetry } from '#core/logging/runtimeTelemetry.ts';
import { crashRecoveryStore } from '#core/recovery/crashRecoveryStore.ts';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import { markCompanionWindow } from './runtimeMarks.ts';

/** A start that has lasted this long counts as stable. */
const provingTime = 10_000;

/** The application in its window. */
export function DesktopRoot({ App }: { App: ComponentType }) {
  const isCompanion = useSyncExternalStore(followHistory, () => isCompanionWindow());
  useEffect(() => markCompanionWindow(isCompanion), [isCompanion]);
  useEffect(() => runtimeTelemetry.markStartup('application_shown'), []);
  useEffect(() => {
    // The count of crashes is what keeps safe mode on; it must not end while somebody repairs something.
    if (isCompanion || safeModeService.getStartupState().active) return;
    const timer = setTimeout(() => {
      safeModeService.recordStartupStable();
      crashRecoveryStore.recordStartupStable();
    }, provingTime);
    return () => clearTimeout(timer);
  }, [isCompanion]);
  return <App />;
}

function followHistory(listener: () => void): () => void {
  addEventListener('popstate', listener);
  return () => removeEventListener('popstate', listener);
}
