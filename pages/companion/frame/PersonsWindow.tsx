import { type ReactNode, useEffectEvent, useLayoutEffect, useState } from 'react';
import { ImagePreviewHost } from '#chat/media/ImagePreviewHost.tsx';
import { bridge } from '#core/bridge/bridge.ts';
import { reportPart } from '#core/logging/reportPart.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { createStore } from '#core/state/store.ts';
import { showProfile } from '#people/opening/openProfile.ts';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import type { Feature } from '#shell/kernel/feature.ts';
import { ShellProvider } from '#shell/kernel/ShellProvider.tsx';
import type { Place } from '#shell/navigation/places.ts';
import { OverlayLayer } from '#shell/notices/OverlayLayer.tsx';
import { createShell } from '#shell/start/createShell.ts';
import { WorkspaceNavigationProvider } from '#ui/navigationGuard/WorkspaceNavigationProvider.tsx';

/** What every small window is given. */
export interface WindowProps {
  userId: string;
  features: readonly Feature[];
  /** In the main window: a small one has no places of its own. */
  openPlace(place: Place): Promise<unknown>;
}

/** While the application is locked, nothing of this stands in the window. */
const unlocked = createStore(false);

/** Gives the screens of the main window what they need to stand in a small one: a shell with hardly any features. */
export function PersonsWindow({ userId, features, openPlace, children }: WindowProps & { children: ReactNode }) {
  const [shell] = useState(() => createShell({ features, userId, report: reportPart }));
  const openInMain = useEffectEvent(async (place: Place) => {
    await openPlace(place);
    await bridge()?.companion?.returnToMain();
  });
  // The main window is asked before the first picture, and not a frame later.
  useLayoutEffect(() => {
    // Their choices are stored apart from the device's.
    settingsService.setAccountOwner(shell.userId);
    shell.start();
    const ends = [
      shell.attention.start(unlocked),
      shell.navigation.subscribe(place => openInMain(place)),
      // What the card offers belongs to features that only run there.
      shell.overlays.subscribe(({ profile }) => {
        if (!profile) return;
        shell.overlays.closeProfile();
        void showProfile(shell, profile.member);
      }),
    ];
    return () => {
      // First these: a shell that stops goes to where everybody begins, and nobody is to be led there.
      for (const end of ends) end();
      void shell.stop();
    };
  }, [shell]);
  return (
    <ShellProvider shell={shell}>
      <WorkspaceNavigationProvider guard={shell.navigation.guard}>
        {children}
        <OverlayLayer />
        <ImagePreviewHost />
        <DialogLayer />
      </WorkspaceNavigationProvider>
    </ShellProvider>
  );
}
