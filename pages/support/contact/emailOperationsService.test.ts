/*
 * Runs the mail service against the world that `openSmallWorld` sets up, and against a hand-made
 * client where only the shape of the answer matters. All tests share that one world and build on
 * each other's rows, so their order and the person who sends in each of them matter.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { mails } from '#local/backend/core/accountTables.ts';
import { support_requests } from '#local/backend/modules/support/requests.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createEmailOperationsService, longest } from './emailOperationsService.ts';

const world = openSmallWorld();
const submitAs = (client: SupabaseClient) => createEmailOperationsService(sampleBackend(client)).submitSupport;
const request = { subject: 'No sound', message: 'I hear nobody.\nSince today.' };

test('a request reaches support, which can answer it', async () => {
  expect(await submitAs(world.ben)(request)).toMatchObject({ ok: true });
  expect(world.db(support_requests).find({ user_id: smallPeople.ben.id })).toMatchObject(request);
  // Takes the first mail without asking whose it is, so no other test may have caused a mail
  // before this one.
  const [mail] = world.db(mails).where();
  expect(mail).toMatchObject({ recipient: 'support@corvela.test', subject: 'No sound' });
  // The link has to parse as a URL with the sender's address as its path, as a mailto link does.
  const { pathname, searchParams } = new URL(mail!.link);
  expect([pathname, searchParams.get('subject')]).toEqual([smallPeople.ben.email, 'Re: No sound']);
  expect(searchParams.get('body')).toBe('> I hear nobody.\n> Since today.');
});

test('whoever sends a request again, as its answer was lost, asks only once', async () => {
  // The shared `requestId` marks the second sending as a repeat: both get a success, yet one row
  // is stored. The subject is used nowhere else, so the count sees only this test's rows.
  const asked = { ...request, subject: 'Asked twice', requestId: crypto.randomUUID() };
  const once = await submitAs(world.cem)(asked);
  expect([once, await submitAs(world.cem)(asked)]).toMatchObject([{ ok: true }, { ok: true }]);
  expect(world.db(support_requests).where({ subject: asked.subject })).toHaveLength(1);
});

// Each case spoils one field of a valid request: a blank subject, 121 letters where 120 fit, 2001
// where 2000 fit.
test.each([
  ['an empty subject', { subject: ' ' }],
  ['a subject that is too long', { subject: 'x'.repeat(longest.subject + 1) }],
  ['a message that is too long', { message: 'x'.repeat(longest.message + 1) }],
])('%s is refused', async (_, changes) => {
  const answer = await submitAs(world.ada)({ ...request, ...changes });
  expect(answer).toMatchObject({ error: { code: 'VALIDATION_ERROR' } });
});

test('nobody floods support, and strangers don’t reach it', async () => {
  const answers = [];
  // Without a `requestId` the same words count as new each time, so five pass and the sixth is
  // refused.
  for (let sent = 0; sent < 6; sent++) answers.push(await submitAs(world.dora)(request));
  expect(answers.map(({ ok }) => ok)).toEqual([true, true, true, true, true, false]);
  expect(answers.at(-1)).toMatchObject({ error: { code: 'RATE_LIMITED' } });
  expect(await submitAs(world.nobody)(request)).toMatchObject({ error: { code: 'AUTH_REQUIRED' } });
});

test.each([
  [{ ok: true, data: null }, true],
  [{ ok: true }, false],
  [{ ok: false, data: {}, error: { message: 'Queue is down' } }, false],
  [null, false],
])('the answer %j means %s', async (data, isSent) => {
  // The call itself succeeds in each case, so the body alone decides. A null beside `ok: true`
  // still counts as sent, but missing data doesn't.
  const client = { functions: { invoke: async () => ({ data, error: null }) } };
  expect(await submitAs(client as unknown as SupabaseClient)(request)).toMatchObject(
    isSent ? { ok: true } : { error: { code: 'SUPPORT_REQUEST_FAILED' } },
  );
});

test('operators see which mails went out, and nobody else does', async () => {
  const mailsOf = (client: SupabaseClient) => createEmailOperationsService(sampleBackend(client));
  const { sendAdminTest, getAdminOperations, retry, cancel } = mailsOf(world.dora);
  expect(await sendAdminTest('de')).toMatchObject({ ok: true, data: { recipient: smallPeople.dora.email } });
  // Earlier tests have left mails in this world too, so with a limit of 1 the mail just sent has
  // to come ahead of them.
  const listed = await getAdminOperations(1);
  expect(listed).toMatchObject({ ok: true, data: [{ subject: 'Test (de)', status: 'sent' }] });
  const [{ id }] = (listed.ok ? listed.data : []) as [{ id: string }];
  // The two calls run one after the other: a mail that went out can be sent again, but the
  // cancelling after that is refused.
  expect([await retry(id), await cancel(id)]).toMatchObject([{ ok: true }, { ok: false }]);
  expect(await mailsOf(world.ada).getAdminSummary()).toMatchObject({ ok: false });
});
