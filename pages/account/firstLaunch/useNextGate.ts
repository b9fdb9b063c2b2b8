import { useStoreValue } from '#core/state/useStoreValue.ts';
import { termsCheck } from '../legal/termsCheck.ts';
import { onboardingCheck } from '../onboarding/onboardingCheck.ts';
import { currentAccount } from '../session/currentAccount.ts';

/** What comes after the setup. A session from before is restored while people are busy with it. */
export function useNextGate(): 'signIn' | 'account' | 'workspace' {
  const isSignedIn = useStoreValue(currentAccount, ({ status }) => status === 'signedIn');
  const standings = [useStoreValue(termsCheck.standing), useStoreValue(onboardingCheck.standing)];
  if (!isSignedIn) return 'signIn';
  return standings.every(standing => standing === 'passed') ? 'workspace' : 'account';
}
