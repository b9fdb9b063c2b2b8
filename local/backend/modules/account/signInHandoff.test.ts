/*
 * Follows one sign-in from the account page into the application: the page yields a nonce, two
 * previews show the identity, and a poll returns tokens that open a session.
 */
import { createClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { seed } from '../../core/module.ts';
import { exportsOf } from '../../core/moduleExports.ts';
import { startBackend } from '../../core/startBackend.ts';
import * as people from '../people/profiles.ts';
import * as handoff from './signInHandoff.ts';

test('a sign-in from the account site is shown first and handed out once', async () => {
  // The seed is passed in as a module of its own, so the account exists before the page is asked
  // for it.
  const ada = seed(({ auth }) => void auth.create({ email: 'ada@example.test', data: { display_name: 'Ada' } }));
  const backend = await startBackend({ modules: exportsOf({ ...people, ...handoff, ada }) });
  const client = createClient(backend.address, backend.publicKey, { auth: { persistSession: false } });
  const page = await fetch(`${backend.address}/functions/v1/account-site?email=ada@example.test`);
  // Stays undefined if the page shows the address form instead of the link.
  const nonce = /nonce=([\w-]{32,128})"/.exec(await page.text())?.[1];
  const ask = async (phase: string) =>
    (await client.functions.invoke('session-continue', { body: { phase, nonce } })).data;
  // Two letters make two rounds, which shows that a preview doesn't use up the handoff.
  for (const _ of 'ab') {
    expect(await ask('preview')).toMatchObject({
      status: 'ready',
      identity: { email_masked: 'a•••@example.test', display_name: 'Ada' },
    });
  }
  const { access_token, refresh_token } = await ask('poll');
  expect((await client.auth.setSession({ access_token, refresh_token })).data.user?.email).toBe('ada@example.test');
  // The first poll deleted the handoff, so this one is refused and the client returns null as
  // data.
  expect(await ask('poll')).toBeNull();
  await backend.stop();
});
