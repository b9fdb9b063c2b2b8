import { beforeEach, expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { getAccountSessionKey } from '#core/backend/sessionBinding.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { notifications } from '#local/backend/modules/notifications/notifications.ts';
import { program_challenges } from '#local/backend/modules/operator/programAccounts.ts';
import { program_agreements } from '#local/backend/modules/operator/programAgreements.ts';
import { program_applications } from '#local/backend/modules/operator/programApplications.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createProgramAgreements } from './programAgreements.ts';
import { createProgramOperations } from './programOperations.ts';
import { createProgramVerifications, hideNonce } from './programVerifications.ts';

const world = openSmallWorld({ each: true });
const written = { reason: 'We like kettles.', note: '' };
const day = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString();
const offer = {
  price: { amountMinor: 123_450, currency: 'EUR' },
  scope: 'Three videos',
  unit: 'video',
  quantity: 3,
  pricingDescription: 'Editing included',
  servicePeriod: { startAt: day(10), endAt: day(40) },
  validUntil: day(5),
} as const;

let id: string;
const revisionNow = () => world.db(program_applications).get(id)?.revision ?? 0;
const next = () => ({ applicationId: id, revision: revisionNow(), requestId: crypto.randomUUID() });
const operator = () => {
  const backend = sampleBackend(world.dora);
  return {
    operations: createProgramOperations(backend),
    verifications: createProgramVerifications(backend),
    agreements: createProgramAgreements(backend),
  };
};

/** What the applicant does on the account site, and what that says then. */
async function send(path: string, fields: Record<string, string>): Promise<string> {
  const body = new URLSearchParams({ ...fields, revision: String(revisionNow()) });
  return (await fetch(`${world.address}/account/programs${path}`, { method: 'POST', body })).text();
}
const answer = (fields = {}) => send(`/applications/${id}`, fields);

/** Until both agree on the terms. */
async function agree(email: string, instagram: string) {
  const told = { displayName: 'Kettle club', introduction: 'We mend.' };
  id = /applications\/([\w-]{36})/.exec(await send('', { email, ...told, instagram }))![1]!;
  const { operations } = operator();
  await operations.startReview(next(), written);
  await operations.reviewApplication(next(), 'advance_to_negotiation', written, []);
  await operations.createOffer(next(), offer);
  const { commercial } = dataOf(await operations.readNegotiation(id)).data;
  expect(await operations.acceptOffer(next(), commercial!.currentOffer!)).toMatchObject({ ok: true });
  expect(await answer()).toContain('terms agreed');
}

/** The code that the applicant sends from their account. */
const requestCode = async () => /<code>(\w{64})/.exec(await answer())![1]!;

const see = async (observedNonce: string, observedAccount = 'kettles') => {
  const { verifications } = operator();
  const { commercial } = dataOf(await verifications.read(id)).data;
  const message = { observedAccount, observedNonce, observedRecipient: 'corvela' };
  const seen = { ...message, evidenceReference: 'inbox:2026-4711' };
  return verifications.verifySocialChallenge(next(), commercial!.challenge!.id, await hideNonce(seen));
};

beforeEach(() => agree('ben@corvela.test', '@kettles'));

test('a partner comes from the first word to the accepted agreement', async () => {
  expect(await see(await requestCode())).toMatchObject({ ok: true });
  expect(dataOf(await operator().verifications.readObservations(id)).data).toMatchObject([
    { outcome: 'verified', canonicalAccount: '@kettles', reference: 'inbox:2026-4711' },
  ]);

  const { agreements } = operator();
  const { templates, authorities } = dataOf(await agreements.readOptions(id, 'de')).data;
  // One of them isn't meant for readers of German.
  const { id: templateId, uiLocale } = templates.find(({ allowedUiLocales }) => !allowedUiLocales.includes('de'))!;
  const wish = { templateId, authorityId: authorities[0]!.id, uiLocale };
  expect(await agreements.requestContractDraft(next(), wish)).toMatchObject({ ok: true });
  const read = async () => {
    // Nobody waits in a test for what takes a second.
    world.db(program_agreements).update({ application_id: id }, { created_at: day(-1) });
    return dataOf(await agreements.read(id)).data.contract!.currentDocument!;
  };
  const first = await read();
  expect(await agreements.reviewContract(next(), first, 'request_revision', 'The end is missing.')).toMatchObject({
    ok: true,
  });
  expect(await agreements.reviewContract(next(), first, 'approve', '')).toMatchObject({
    error: { code: 'CONTRACT_DOCUMENT_SUPERSEDED' },
  });
  const second = await read();
  const { renderedText, fallbackUsed } = dataOf(
    await agreements.readDocument(dataOf(await agreements.read(id)).data, 'de'),
  ).data;
  expect([renderedText.includes('Three videos'), fallbackUsed]).toEqual([true, true]);
  expect(await agreements.reviewContract(next(), second, 'approve', '')).toMatchObject({ ok: true });
  expect(await answer()).toContain('accepted pending activation');
  expect(dataOf(await agreements.read(id)).data.contract!.state).toBe('accepted_pending_activation');
});

test('a message with another code proves nothing, and after five of them none does', async () => {
  const code = await requestCode();
  for (const expected of [...Array(4).fill('NONCE_INVALID'), 'ATTEMPTS_EXHAUSTED', 'CHALLENGE_INVALID']) {
    expect(await see('0'.repeat(64))).toMatchObject({ error: { code: expected } });
  }
  expect(await see(code)).toMatchObject({ error: { code: 'CHALLENGE_INVALID' } });
  expect(await see(await requestCode())).toMatchObject({ ok: true });
});

test.each([
  ['attempt_rejected', 'NONCE_INVALID', 'SOCIAL_ATTEMPT_REJECTED', 0],
  ['ownership_conflict', 'OWNERSHIP_CONFLICT', 'SOCIAL_OWNERSHIP_CONFLICT', 1],
])(
  'a message counts as proof only when the backend says that it is one: %s',
  async (outcome, expected, eventType, risen) => {
    const code = await requestCode();
    const [expected_subject_id, expected_session_id] = getAccountSessionKey(
      (await world.dora.auth.getSession()).data.session,
    )!.split(':');
    const about = { target_application_id: id, expected_subject_id, expected_session_id };
    const { data: known } = await world.dora.rpc('get_root_program_verification_v1', about);
    const { revision, commercial } = known.data;
    const kept = { applicationId: id, committedRevision: revision + risen, eventType };
    const data = { receipt: { ...kept, entityId: commercial.challenge.id }, outcome };
    const reply = { ...known, operation: 'verifySocialChallenge', data };
    const mend = world.trouble.refuse('rpc/verify_root_program_social_challenge_v1', 200, reply);
    expect(await see(code)).toMatchObject({ error: { code: expected } });
    mend();
  },
);

test('once a code is too old it is the applicant’s turn, who hears so and gets a new one', async () => {
  await requestCode();
  const statusNow = () => world.db(program_applications).get(id)!.status;
  expect(statusNow()).toBe('identity_verification');
  world.db(program_challenges).update({ application_id: id }, { expires_at: day(-1) });
  await vi.waitFor(() => expect(statusNow()).toBe('terms_agreed'), 10_000);
  const news = world.db(notifications).where({ recipient_id: smallPeople.ben.id, read_at: null });
  expect(news.map(({ source_event_id }) => source_event_id)).toEqual([
    expect.stringMatching(/^application-partner-renew:/),
  ]);
  expect(await see(await requestCode())).toMatchObject({ ok: true });
});

test('an account belongs to one applicant', async () => {
  expect(await see(await requestCode())).toMatchObject({ ok: true });
  await agree('cem@corvela.test', 'Kettles');
  expect(await see(await requestCode())).toMatchObject({ error: { code: 'OWNERSHIP_CONFLICT' } });
  expect(dataOf(await operator().verifications.read(id)).data.status).toBe('terms_agreed');
});

test('an agreement that is not the one that was named is not shown', async () => {
  const { agreements } = operator();
  await see(await requestCode());
  const { templates, authorities } = dataOf(await agreements.readOptions(id, 'en')).data;
  const { id: templateId, uiLocale } = templates[0]!;
  await agreements.requestContractDraft(next(), { templateId, authorityId: authorities[0]!.id, uiLocale });
  world.db(program_agreements).update({ application_id: id }, { created_at: day(-1) });
  const named = dataOf(await agreements.read(id)).data;
  const refused = { error: { code: 'CONTRACT_INTEGRITY_FAILED' } };
  // Somebody else has approved it meanwhile.
  const approved = { ...named, contract: { ...named.contract!, currentApproval: { id } } };
  expect(await agreements.readDocument(approved, 'en')).toMatchObject(refused);
  world.db(program_agreements).update({ application_id: id }, { content: 'Something else\n' });
  expect(await agreements.readDocument(named, 'en')).toMatchObject(refused);
});
