import '#i18n/locales/laterEnglish.ts';
import '#ui/icons/AppIcon.ts';
import { useEffect, useState } from 'react';
import { currentAccount } from '#account/session/currentAccount.ts';
import type { AuthUser } from '#core/backend/authSession.ts';
import { reportPart } from '#core/logging/reportPart.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { joinFeatures } from '#shell/kernel/featureSet.ts';
import { preload } from '#shell/kernel/Lazy.tsx';
import { ShellProvider } from '#shell/kernel/ShellProvider.tsx';
import { home } from '#shell/navigation/navigation.ts';
import { createShell } from '#shell/start/createShell.ts';
import { keepFocusInLists } from '#ui/lists/keepFocusInLists.ts';
import { WorkspaceNavigationProvider } from '#ui/navigationGuard/WorkspaceNavigationProvider.tsx';
import { features } from './features.ts';
import { lastVisit } from './lastVisit.ts';
import { Workspace } from './Workspace.tsx';

/** It arrives while the session is restored. If it can't, the screen says so once it is shown. */
const firstScreen = joinFeatures(features).screenOf(home.view);
if (firstScreen) preload(firstScreen).catch(() => {});

/** All that only signed-in people need, and with it every feature. */
export function SignedIn() {
  const account = useStoreValue(currentAccount);
  useEffect(lastVisit.markSignedIn, []);
  useEffect(keepFocusInLists, []);
  return account.status === 'signedIn' && <PersonsWindow key={account.session.user.id} user={account.session.user} />;
}

/** What belongs to one person lives in their shell, and goes with it. */
function PersonsWindow({ user }: { user: AuthUser }) {
  const [shell] = useState(() => createShell({ features, userId: user.id, report: reportPart }));
  return (
    <ShellProvider shell={shell}>
      <WorkspaceNavigationProvider guard={shell.navigation.guard}>
        <Workspace user={user} />
      </WorkspaceNavigationProvider>
    </ShellProvider>
  );
}
