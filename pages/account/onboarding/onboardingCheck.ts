import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Standing } from '#shell/kernel/stage.ts';
import { type Account, currentAccount } from '../session/currentAccount.ts';
import { followUser } from '../session/followUser.ts';
import { userIdOf } from '../session/userIdOf.ts';
import { onboardingDraftStore } from './onboardingDraftStore.ts';
import type { OnboardingState, onboardingService } from './onboardingService.ts';

interface Needs {
  readonly account: ReadableStore<Account>;
  readonly service: Pick<typeof onboardingService, 'getState'>;
}

interface Found {
  readonly userId: string;
  readonly answer: ServiceResult<OnboardingState>;
}

/** Finds out whether somebody who signs in still has their first setup before them. */
export function createOnboardingCheck({ account, service }: Needs) {
  const found = createStore<Found | null>(null);
  const mustAsk = (userId: string) => !onboardingDraftStore.hasFinished(userId);

  /** What is known counts; what couldn't be read is asked for again. */
  async function read(userId: string): Promise<ServiceResult<OnboardingState>> {
    const known = found.getSnapshot();
    if (known?.userId === userId && known.answer.ok) return known.answer;
    const answer = await service.getState(userId);
    if (answer.ok && answer.data.completed) onboardingDraftStore.finish(userId);
    if (userIdOf(account.getSnapshot()) === userId) found.set({ userId, answer });
    return answer;
  }

  return {
    read,
    /** Without an answer it is due as well: its screen says what is wrong and asks again. */
    standing: deriveStore({ account, found }, ({ account, found }): Standing => {
      const userId = userIdOf(account);
      if (!userId || !mustAsk(userId)) return 'passed';
      if (found?.userId !== userId) return 'unknown';
      return found.answer.ok && found.answer.data.completed ? 'passed' : 'due';
    }),
    /** For whoever has led the person through all of it. */
    finish(userId: string, state: OnboardingState): void {
      onboardingDraftStore.finish(userId);
      found.set({ userId, answer: { ok: true, data: state } });
    },
    follow: () =>
      followUser(account, userId => {
        if (userId && mustAsk(userId)) void read(userId);
      }),
  };
}

/** Comes only for newcomers: nobody else is asked about, and the first screen waits for none of it. */
async function getState(userId: string): Promise<ServiceResult<OnboardingState>> {
  const loaded = await import('./onboardingService.ts').catch(() => null);
  return loaded ? loaded.onboardingService.getState(userId) : failure('ONBOARDING_NETWORK');
}

export const onboardingCheck = createOnboardingCheck({ account: currentAccount, service: { getState } });
