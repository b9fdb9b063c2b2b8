import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { stubLocalStorage } from '#core/storage/sampleStorage.ts';
import { failure } from '#core/values/serviceResult.ts';
import type { Account } from '../session/currentAccount.ts';
import { createOnboardingCheck } from './onboardingCheck.ts';

const signedIn = { status: 'signedIn', session: { user: { id: 'cem' } } } as Account;
const stateOf = (completed: boolean) => ({
  ok: true as const,
  data: { completed, completedAt: null, followedUserIds: [], profile: null },
});

test.each([
  ['has it before them', stateOf(false), 'due', 2],
  ['has finished it', stateOf(true), 'passed', 1],
  ['nobody could ask about', failure('ONBOARDING_NETWORK'), 'due', 2],
])('somebody who %s', async (_, answer, expected, requests) => {
  stubLocalStorage();
  const account = createStore<Account>({ status: 'signedOut' });
  const getState = vi.fn(async () => answer);
  const start = () => {
    const check = createOnboardingCheck({ account, service: { getState } });
    check.follow();
    return check.standing;
  };
  const standing = start();
  expect(standing.getSnapshot()).toBe('passed');
  account.set(signedIn);
  expect(standing.getSnapshot()).toBe('unknown');
  await vi.waitFor(() => expect(standing.getSnapshot()).toBe(expected));
  // The next start asks only where it isn't known to be over.
  const next = start();
  await vi.waitFor(() => expect(next.getSnapshot()).toBe(expected));
  expect(getState).toHaveBeenCalledTimes(requests);
});
