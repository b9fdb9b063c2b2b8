import { fireEvent, screen, waitFor } from '@testing-library/react';
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { users } from '#local/backend/core/accountTables.ts';
import { email_verifications } from '#local/backend/modules/account/emailVerification.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { EmailVerificationBanner } from './EmailVerificationBanner.tsx';

const world = openSmallWorld({ signedIn: 'ada' });
const { id } = smallPeople.ada;
const notifiedKey = 'zuvan.softEmail.nativeNotifyAt';
const pushToast = vi.spyOn(toasts, 'pushToast');
afterAll(() => vi.restoreAllMocks());

const verify = (email_confirmed_at: string | null) => world.db(users).update({ id }, { email_confirmed_at });
beforeEach(() => {
  verify(null);
  localStorage.removeItem(notifiedKey);
  sessionStorage.clear();
  world.db(email_verifications).delete({ user_id: id });
});
afterEach(() => {
  pushToast.mockClear();
  vi.unstubAllGlobals();
});
const open = () => renderInShell(<EmailVerificationBanner />, [], id);
const lookAgain = () => dispatchEvent(new Event('focus'));

test('reminds until the address is verified, and is glad about that', async () => {
  open();
  fireEvent.click(await screen.findByRole('button', { name: 'Send' }));
  await waitFor(() => expect(pushToast).toHaveBeenCalledWith(expect.stringContaining('The email is on its way')));
  const mend = await world.trouble.outage();
  lookAgain();
  await screen.findByText(/can’t be refreshed/);
  expect(screen.getByRole('button', { name: 'Send' })).toHaveProperty('disabled', true);
  await mend();
  verify(new Date().toISOString());
  lookAgain();
  await waitFor(() => expect(screen.queryByRole('status')).toBeNull());
  expect(pushToast).toHaveBeenLastCalledWith(expect.stringContaining('is verified'), 'success');
});

test('can wait until later, also on other devices', async () => {
  open();
  fireEvent.click(await screen.findByRole('button', { name: 'Remind me later' }));
  expect(screen.queryByRole('status')).toBeNull();
  await waitFor(() => expect(world.db(email_verifications).get(id)?.reminder_dismissed_at).toBeTruthy());
});

test.each(['granted', 'denied'])('with the permission "%s" to notify', async permission => {
  const notify = vi.fn();
  class Notification extends EventTarget {
    static permission = permission;
    constructor(title: string) {
      super();
      notify(title);
    }
  }
  vi.stubGlobal('Notification', Notification);
  open();
  await screen.findByRole('status');
  const isNotified = permission === 'granted';
  expect(notify).toHaveBeenCalledTimes(isNotified ? 1 : 0);
  expect(localStorage.getItem(notifiedKey) !== null).toBe(isNotified);
});
