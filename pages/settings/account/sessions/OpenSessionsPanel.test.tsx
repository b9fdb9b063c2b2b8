import { createClient } from '@supabase/supabase-js';
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { type Account, currentAccount } from '#account/session/currentAccount.ts';
import { getAuthSessionBindingKey } from '#core/backend/sessionBinding.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import type { ConfirmationProps } from '#shell/notices/askToConfirm.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import { OpenSessionsPanel } from './OpenSessionsPanel.tsx';

const world = openSmallWorld({ signedIn: 'ada', each: true });

async function askToEndOthers() {
  const { session } = (await world.ada.auth.getSession()).data;
  const account = { status: 'signedIn', session: { authSessionKey: getAuthSessionBindingKey(session!) } } as Account;
  vi.spyOn(currentAccount, 'getSnapshot').mockReturnValue(account);
  const { auth } = createClient(world.address, world.publicKey, { auth: { persistSession: false } });
  await auth.signInWithPassword(smallPeople.ada);
  const { shell, unmount } = renderInShell(<OpenSessionsPanel />);
  fireEvent.click(await screen.findByRole('button', { name: 'Sign out all others' }));
  return { confirm: (shell.dialogs.getSnapshot()[0]!.props as ConfirmationProps).onConfirm, unmount };
}

test.each([
  ['are signed out', '', 'Session sign-out completed.'],
  ['may stay open for a while', 'revoke_other_device_sessions', /signed out\. Where Corvela is still open/],
  ['stay signed in', 'revoke_my_other_auth_sessions_v1', /^The session could not be closed/],
])('people learn that other devices %s, also when the list can’t be read again', async (_, refused, notice) => {
  const pushToast = vi.spyOn(toasts, 'pushToast');
  const { confirm } = await askToEndOthers();
  if (refused) world.trouble.refuse(`rpc/${refused}`, 500);
  world.trouble.refuse('rpc/read_my_auth_sessions_v1', 500);
  confirm();
  await screen.findByText(notice);
  await screen.findByRole('button', { name: 'Try again' });
  expect(screen.getByRole('status').textContent).toMatch(notice);
  expect(pushToast).not.toHaveBeenCalled();
});

test('whoever has closed the settings by then hears that a lost device is still signed in', async () => {
  const { confirm, unmount } = await askToEndOthers();
  world.trouble.refuse('rpc/revoke_my_other_auth_sessions_v1', 500);
  confirm();
  unmount();
  render(<toasts.ToastRegion />);
  await screen.findAllByText(/^The session could not be closed/);
});
