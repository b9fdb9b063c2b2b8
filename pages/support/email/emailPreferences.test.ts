/*
 * Checks that ending commercial mail counts as done only if the answer says false for each such
 * category, and only for the person whose session it is.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { emailCategories, emailPreferences } from './emailPreferences.ts';

/**
 * Every category starts as false, and each case then changes at most one. An undefined value isn't
 * false, so it doesn't count as ended.
 */
const none = Object.fromEntries(emailCategories.map(category => [category, false]));

test.each([
  ['all of them have ended', {}, true],
  ['answers to requests still come', { support_updates: true }, true],
  ['one of them still comes', { optional_digest: true }, false],
  ['one of them isn’t named', { optional_digest: undefined }, false],
])('people are told that offers by mail have ended when %s: %j %s', async (_, change, isDone) => {
  const reply = Promise.resolve({ data: { ...none, ...change }, error: null });
  const session = { access_token: 'token', user: { id: 'ada' } };
  const client = {
    auth: { getSession: async () => ({ data: { session }, error: null }) },
    rpc: () => ({ setHeader: () => reply }),
  };
  setBackendClientOverride(client as unknown as SupabaseClient);
  expect(await emailPreferences.rejectAllCommercial('ada')).toMatchObject({ ok: isDone });
  // The session is ada's, so ben is refused even where the answer itself would do.
  expect(await emailPreferences.rejectAllCommercial('ben')).toMatchObject({ ok: false });
  setBackendClientOverride(undefined);
});
