import { useEffect, useEffectEvent, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { LegalReacceptanceScreen } from '#shell/gates/LegalReacceptanceScreen.tsx';
import { currentAccount } from '../session/currentAccount.ts';
import { termsCheck } from './termsCheck.ts';

/** Stands before the workspace until the person has accepted the terms of today. */
export function TermsGate({ onDone }: { onDone(): void }) {
  const standing = useStoreValue(termsCheck.standing);
  const status = useStoreValue(termsCheck.status);
  const [isBusy, setBusy] = useState(false);
  const [error, setError] = useState<string>();
  const leave = useEffectEvent(onDone);
  useEffect(() => {
    if (standing === 'passed') leave();
  }, [standing]);

  async function attempt(action: () => Promise<string | undefined>) {
    setBusy(true);
    setError(await action());
    setBusy(false);
  }
  return (
    <LegalReacceptanceScreen
      loading={isBusy}
      error={error ?? status?.message}
      unavailable={status?.availability === 'unavailable'}
      onAccept={() => void attempt(termsCheck.accept)}
      onRetry={() => void attempt(termsCheck.check)}
      onSignOut={() => void currentAccount.signOut()}
    />
  );
}
