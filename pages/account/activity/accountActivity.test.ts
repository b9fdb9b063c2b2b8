import { expect, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { stubLocalStorage } from '#core/storage/sampleStorage.ts';
import type { Account } from '../session/currentAccount.ts';
import { createAccountActivity } from './accountActivityService.ts';
import { followAccountActivity } from './followAccountActivity.ts';

const signedIn = (id: string, email = `${id}@example.test`) =>
  ({ status: 'signedIn', session: { user: { id, email } } }) as Account;

test('the log tells who came and went, without passwords, and forgets what is old', () => {
  stubLocalStorage();
  const log = createAccountActivity();
  const account = createStore<Account>({ status: 'restoring' });
  const stop = followAccountActivity(account, log);
  account.set(signedIn('ada'));
  account.set({ status: 'signedOut' });
  account.set(signedIn('ben'));
  account.set(signedIn('cem'));
  account.set(signedIn('cem'));
  account.set(signedIn('cem', 'new@example.test'));
  stop();
  account.set({ status: 'signedOut' });
  const told = log.listRecent().map(({ type, userId }) => `${userId} ${log.getActivityTitle(type)}`);
  expect(told.reverse()).toEqual([
    'ada Logged out',
    'ben Login successful',
    'ben Logged out',
    'cem Login successful',
    'cem Email changed placeholder',
  ]);

  const { metadata } = log.recordActivity({
    type: 'password_changed',
    metadata: { password: 'secret', from: 'settings' },
  });
  expect(JSON.stringify(metadata)).not.toContain('secret');
  for (let count = 0; count < 60; count += 1) log.recordActivity({ type: 'profile_updated' });
  expect([log.listRecent().length, log.listRecent(100).length]).toEqual([12, 50]);
  log.clearLocalActivity();
  expect(log.listRecent()).toEqual([]);
});

test('whoever starts without a network has not signed in when it comes back', () => {
  stubLocalStorage();
  const log = createAccountActivity();
  const account = createStore<Account>({ status: 'restoring' });
  const stop = followAccountActivity(account, log);
  account.set({ status: 'signedOut', reason: 'AUTH_NETWORK_ERROR' });
  account.set(signedIn('ada'));
  stop();
  expect(log.listRecent()).toEqual([]);
});
