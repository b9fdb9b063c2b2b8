import { expect, test, vi } from 'vitest';
import type { Account } from '#account/session/currentAccount.ts';
import { createStore } from '#core/state/store.ts';
import { stubLocalStorage } from '#core/storage/sampleStorage.ts';
import { createQuickLock } from './quickLock.ts';

const signedIn = (id: string) => ({ status: 'signedIn', session: { user: { id } } }) as Account;

test('a window stays locked through a restart, for whoever locked it', () => {
  stubLocalStorage();
  createQuickLock(createStore(signedIn('ada'))).lock();

  const account = createStore<Account>({ status: 'restoring' });
  const lock = createQuickLock(account);
  const begin = vi.fn(() => end);
  const end = vi.fn();
  const stop = lock.whileUnlocked(begin);
  expect(lock.getSnapshot()).toBe(false);
  account.set(signedIn('ada'));
  expect([lock.getSnapshot(), end.mock.calls.length]).toEqual([true, 1]);
  account.set(signedIn('ben'));
  expect([lock.getSnapshot(), begin.mock.calls.length]).toEqual([false, 2]);
  account.set(signedIn('ada'));
  lock.unlock();
  expect([lock.getSnapshot(), createQuickLock(account).getSnapshot()]).toEqual([false, false]);
  stop();
  expect([begin.mock.calls.length, end.mock.calls.length]).toEqual([3, 3]);
  vi.unstubAllGlobals();
});
