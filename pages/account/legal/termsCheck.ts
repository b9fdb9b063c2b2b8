import { sleepWakeResumeService } from '#core/network/sleepWakeResumeService.ts';
import { deriveStore } from '#core/state/deriveStore.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import type { Standing } from '#shell/kernel/stage.ts';
import { type Account, currentAccount } from '../session/currentAccount.ts';
import { followUser } from '../session/followUser.ts';
import { userIdOf } from '../session/userIdOf.ts';
import type { LegalAcceptanceStatus } from './acceptance/legalAcceptanceStatus.ts';
import type { LegalAcceptanceErrorCode } from './acceptance/mapLegalAcceptanceError.ts';
import { type LegalAcceptanceService, legalAcceptanceService } from './legalAcceptanceService.ts';

interface Needs {
  account: ReadableStore<Account>;
  service: Pick<LegalAcceptanceService, 'getStatus' | 'acceptCurrent'>;
}

interface Checked {
  readonly userId: string;
  readonly status: LegalAcceptanceStatus;
}

/** Asks once for each sign-in whether the person has accepted the terms of today. */
export function createTermsCheck({ account, service }: Needs) {
  const checked = createStore<Checked | null>(null);

  async function check(): Promise<undefined> {
    const userId = userIdOf(account.getSnapshot());
    if (!userId) return undefined;
    const before = checked.getSnapshot();
    const status = await service.getStatus(userId);
    const now = checked.getSnapshot();
    // Whoever has got in meanwhile stays there, whatever became of an older question.
    const isOvertaken = now !== before && now?.status.accepted;
    if (!isOvertaken && userId === userIdOf(account.getSnapshot())) checked.set({ userId, status });
    return undefined;
  }

  return {
    /** Null until the answer about this person is there. */
    status: deriveStore({ account, checked }, ({ account, checked }) =>
      checked && checked.userId === userIdOf(account) ? checked.status : null,
    ),
    standing: deriveStore({ account, checked }, ({ account, checked }): Standing => {
      const userId = userIdOf(account);
      if (!userId) return 'passed';
      if (checked?.userId !== userId) return 'unknown';
      return checked.status.accepted ? 'passed' : 'due';
    }),
    check,
    /** Answers what went wrong. */
    async accept(): Promise<LegalAcceptanceErrorCode | undefined> {
      const userId = userIdOf(account.getSnapshot());
      if (!userId) return undefined;
      const result = await service.acceptCurrent(userId);
      if (!result.ok) return result.error.code;
      if (userId === userIdOf(account.getSnapshot())) checked.set({ userId, status: result.data });
      return undefined;
    },
    follow(): () => void {
      const stopFollowing = followUser(account, () => {
        checked.set(null);
        void check();
      });
      const stopResuming = sleepWakeResumeService.onResume(() => {
        if (checked.getSnapshot()?.status.availability === 'unavailable') void check();
      });
      return () => {
        stopFollowing();
        stopResuming();
      };
    },
  };
}

export const termsCheck = createTermsCheck({ account: currentAccount, service: legalAcceptanceService });
