import '#i18n/locales/laterEnglish.ts';
import '#ui/icons/AppIcon.ts';
import { useEffect, useEffectEvent, useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { reportPart } from '#core/logging/reportPart.ts';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { StartupWait } from '#shell/entrance/StartupWait.tsx';
import { ShellProvider } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { createShell } from '#shell/start/createShell.ts';
import { currentAccount } from '../session/currentAccount.ts';
import { userIdOf } from '../session/userIdOf.ts';
import { OnboardingFlow } from './flow/OnboardingFlow.tsx';
import { onboardingCheck } from './onboardingCheck.ts';
import './OnboardingGate.css';

const healthCheckInterval = 30_000;

/** Stands before the workspace until somebody new has set up their account. */
export function OnboardingGate({ onDone }: { onDone(): void }) {
  const userId = useStoreValue(currentAccount, userIdOf);
  return userId && <Onboarding key={userId} userId={userId} onDone={onDone} />;
}

/** What it needs of other areas belongs to the person, so it has a shell of its own, without any feature. */
function Onboarding({ userId, onDone }: { userId: string; onDone(): void }) {
  const [shell] = useState(() => createShell({ features: [], userId, report: reportPart }));
  useEffect(() => {
    shell.start();
    const stopWatching = networkStatusService.start({ healthCheckIntervalMs: healthCheckInterval });
    return () => {
      stopWatching();
      void shell.stop();
    };
  }, [shell]);

  const known = useLoaded(userId, () => onboardingCheck.read(userId));
  const isCompleted = known.state === 'there' && known.data.completed;
  const leave = useEffectEvent(onDone);
  useEffect(() => {
    if (isCompleted) leave();
  }, [isCompleted]);

  if (known.state === 'there' && !known.data.completed) {
    return (
      <ShellProvider shell={shell}>
        <OnboardingFlow known={known.data} onDone={onDone} />
      </ShellProvider>
    );
  }
  if (known.state !== 'failed') return <StartupWait text="status.preparingWorkspace" />;
  return (
    <main className="account-onboarding-wait onboarding-loading">
      <WhenLoaded loaded={known} topic="onboardingStatus">
        {() => null}
      </WhenLoaded>
    </main>
  );
}
