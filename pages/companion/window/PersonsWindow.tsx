import { useEffect, useState } from 'react';
import { bridge } from '#core/bridge/bridge.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import type { Feature, Load } from '#shell/kernel/feature.ts';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { ShellProvider } from '#shell/kernel/ShellProvider.tsx';
import type { Place } from '#shell/navigation/places.ts';
import { OverlayLayer } from '#shell/notices/OverlayLayer.tsx';
import { createShell } from '#shell/start/createShell.ts';
import { WorkspaceNavigationProvider } from '#ui/navigationGuard/WorkspaceNavigationProvider.tsx';

interface PersonsWindowProps {
  userId: string;
  features: readonly Feature[];
  load: Load;
  /** In the main window: a small one has no places of its own. */
  openPlace(place: Place): Promise<unknown>;
}

const report = (failure: unknown, part: string) => loggingService.captureException(failure, { source: part });

/** Gives the screens of the main window what they need to stand in a small one: a shell with hardly any features. */
export function PersonsWindow({ userId, features, load, openPlace }: PersonsWindowProps) {
  const [shell] = useState(() => createShell({ features, userId, report }));
  useEffect(() => {
    shell.start();
    return () => void shell.stop();
  }, [shell]);
  useEffect(
    () =>
      shell.navigation.subscribe(async place => {
        await openPlace(place);
        await bridge()?.companion?.returnToMain();
      }),
    [shell, openPlace],
  );
  return (
    <ShellProvider shell={shell}>
      <WorkspaceNavigationProvider guard={shell.navigation.guard}>
        <Lazy load={load} props={{}} />
        <OverlayLayer />
        <DialogLayer />
      </WorkspaceNavigationProvider>
    </ShellProvider>
  );
}
