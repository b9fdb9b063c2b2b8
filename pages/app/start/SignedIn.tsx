import '#i18n/locales/laterEnglish.ts';
import '#ui/icons/AppIcon.ts';
import { useEffect } from 'react';
import { currentAccount } from '#account/session/currentAccount.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { preload } from '#shell/kernel/Lazy.tsx';
import { ShellProvider } from '#shell/kernel/ShellProvider.tsx';
import { createShell } from '#shell/start/createShell.ts';
import { WorkspaceNavigationProvider } from '#ui/navigationGuard/WorkspaceNavigationProvider.tsx';
import { features } from './features.ts';
import { lastVisit } from './lastVisit.ts';
import { Workspace } from './Workspace.tsx';

const shell = createShell({
  features,
  report: (failure, feature) => loggingService.captureException(failure, { source: feature }),
});

/** It arrives while the session is restored. If it can't, the screen says so once it is shown. */
const firstScreen = shell.features.screenOf(shell.navigation.getSnapshot().view);
if (firstScreen) preload(firstScreen).catch(() => {});

/** All that only signed-in people need, and with it every feature. */
export function SignedIn() {
  const account = useStoreValue(currentAccount);
  useEffect(lastVisit.markSignedIn, []);
  return (
    account.status === 'signedIn' && (
      <ShellProvider shell={shell}>
        <WorkspaceNavigationProvider guard={shell.navigation.guard}>
          <Workspace key={account.session.user.id} user={account.session.user} />
        </WorkspaceNavigationProvider>
      </ShellProvider>
    )
  );
}
