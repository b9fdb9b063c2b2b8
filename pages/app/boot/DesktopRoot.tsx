import { type ComponentType, useEffect, useState, useSyncExternalStore } from 'react';
import { isCompanionWindow } from '#core/backend/pageRuntime.ts';
import { crashRecoveryStore } from '#core/recovery/crashRecoveryStore.ts';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import { markCompanionWindow } from './runtimeMarks.ts';
import { StartupLoadingView } from './StartupLoadingView.tsx';

/** A start that has lasted this long counts as stable. */
const provingTime = 10_000;

/** Shows the application, whose code loads while the page boots. */
export function DesktopRoot({ application }: { application: Promise<ComponentType> }) {
  const [App, setApp] = useState<ComponentType | null>(null);
  const isCompanion = useSyncExternalStore(followHistory, () => isCompanionWindow());
  useEffect(() => markCompanionWindow(isCompanion), [isCompanion]);
  useEffect(() => {
    const raise = (error: unknown) =>
      setApp(() => {
        throw error;
      });
    // No Suspense: it would keep the loading view for 300 ms at least.
    application.then(loaded => setApp(() => loaded), raise);
  }, [application]);
  useEffect(() => {
    // The count of crashes is what keeps safe mode on; it must not end while somebody repairs something.
    if (!App || isCompanion || safeModeService.getStartupState().active) return;
    const timer = setTimeout(() => {
      safeModeService.recordStartupStable();
      crashRecoveryStore.recordStartupStable();
    }, provingTime);
    return () => clearTimeout(timer);
  }, [App, isCompanion]);
  return App ? <App /> : <StartupLoadingView />;
}

function followHistory(listener: () => void): () => void {
  addEventListener('popstate', listener);
  return () => removeEventListener('popstate', listener);
}
