import { expect, test } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { confirmSignInHandoff } from './signInHandoff.ts';

const identity = { userId: 'ada', maskedEmail: 'a•••@example.test', displayName: null };

test.each([
  ['nobody was reached', { name: 'FunctionsFetchError' }, 'handoff.error.transfer'],
  ['the link was used before', { name: 'FunctionsHttpError', status: 410 }, 'handoff.error.usedLink'],
])('a sign-in that is not handed over because %s says so', async (_, error, code) => {
  setBackendClientOverride({ functions: { invoke: async () => ({ data: null, error }) } } as never);
  expect(await confirmSignInHandoff('once', identity)).toMatchObject({ ok: false, error: { code } });
  setBackendClientOverride(undefined);
});
