import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { reportPart } from '#core/logging/reportPart.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { ShellProvider } from '#shell/kernel/ShellProvider.tsx';
import type { Shell } from '#shell/kernel/shell.ts';
import { createShell } from '#shell/start/createShell.ts';
import { currentAccount } from '../../session/currentAccount.ts';
import { userIdOf } from '../../session/userIdOf.ts';

const Owned = createContext<Shell | undefined>(undefined);

/** Somebody can be signed in already, as after a reset of the settings. What is theirs belongs to a shell. */
export function AccountShell({ children }: { children: ReactNode }) {
  const userId = useStoreValue(currentAccount, userIdOf);
  const [shell, setShell] = useState<Shell>();
  useEffect(() => {
    if (!userId) return;
    const own = createShell({ features: [], userId, report: reportPart });
    own.start();
    setShell(own);
    return () => {
      setShell(undefined);
      void own.stop();
    };
  }, [userId]);
  return <Owned value={shell}>{children}</Owned>;
}

/** Its children may use the person's shell. */
export function WithAccount({ otherwise, children }: { otherwise: ReactNode; children: ReactNode }) {
  const shell = useContext(Owned);
  return shell ? <ShellProvider shell={shell}>{children}</ShellProvider> : otherwise;
}
