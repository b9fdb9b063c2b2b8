import { expect, test, vi } from 'vitest';
import { createProgramApplicationClient } from './programApplicationClient.ts';

type Client = Parameters<typeof createProgramApplicationClient>[0];
type Operation = keyof ReturnType<typeof createProgramApplicationClient>;

const change = { application_id: 'a', expected_revision: 3, idempotency_key: 'k' };
const confirmed = { ...change, step_up_challenge_id: 's' };
const read = { documentId: 'd', documentVersion: 2, documentDigest: 'dd', contextDigest: 'cd' };
const readSent = { document_id: 'd', document_version: 2, document_digest: 'dd', context_digest: 'cd' };
const notes = { publicReason: 'p', internalNote: 'n' };
const notesSent = { public_reason: 'p', internal_note: 'n' };
const observation = {
  challengeId: 'c',
  observedNonceDigest: 'nd',
  observedAccount: 'oa',
  observedRecipient: 'or',
  evidenceReference: 'er',
};
const observationSent = {
  challenge_id: 'c',
  observed_nonce_digest: 'nd',
  observed_account: 'oa',
  observed_recipient: 'or',
  evidence_reference: 'er',
};
const draft = { templateId: 't', authorityId: 'au', uiLocale: 'tr' };
const acceptance = { ...read, approvalId: 'ap', documentLocale: 'en', uiLocale: 'tr', explicitAcceptance: true };
const acceptanceSent = { approval_id: 'ap', document_locale: 'en', ui_locale: 'tr', explicit_acceptance: true };

const operations: [Operation, unknown[], procedure: string, sent: object][] = [
  ['getProgramIntakeStatus', [], 'get_program_intake_status', {}],
  [
    'createProgramDraft',
    [{ x: 1 }, 'k'],
    'create_program_application_draft',
    { input: { x: 1 }, idempotency_key: 'k' },
  ],
  ['updateProgramDraft', ['a', { x: 1 }, 3, 'k'], 'update_program_application_draft', { ...change, input: { x: 1 } }],
  [
    'submitProgramApplication',
    [{ x: 1 }, 'k'],
    'submit_program_application',
    { input: { x: 1 }, idempotency_key: 'k' },
  ],
  ['submitProgramDraft', ['a', 3, 'k'], 'submit_program_application_draft', change],
  ['listMyProgramApplications', [], 'list_my_program_applications', { after_id: null, limit: 50 }],
  ['getMyProgramApplication', ['a'], 'get_my_program_application', { application_id: 'a' }],
  ['getMyProgramDashboard', ['a'], 'get_my_program_dashboard', { application_id: 'a' }],
  ['withdrawProgramApplication', ['a', 3, 'k'], 'withdraw_program_application', change],
  ['listProgramReviewQueue', [{ limit: 5 }], 'list_program_review_applications', { after_id: null, limit: 5 }],
  ['getProgramReviewApplication', ['a'], 'get_program_review_application', { application_id: 'a' }],
  ['startProgramReview', ['a', notes, 3, 'k', 's'], 'start_program_review', { ...confirmed, ...notesSent }],
  [
    'reviewProgramApplication',
    ['a', { decision: 'approve', ...notes }, 3, 'k'],
    'review_program_application',
    { ...confirmed, step_up_challenge_id: null, ...notesSent, decision: 'approve', requested_fields: [] },
  ],
  [
    'provideProgramInformation',
    ['a', 'r', { x: 1 }, 3, 'k'],
    'provide_program_information',
    { ...change, request_id: 'r', patch: { x: 1 } },
  ],
  ['enqueueProgramAnalysis', ['a', 'sn', 3, 'k', 's'], 'enqueue_program_analysis', { ...confirmed, snapshot_id: 'sn' }],
  ['getProgramCommercial', ['a'], 'get_program_commercial', { application_id: 'a' }],
  ['listProgramCommercialQueue', [{ afterId: 'z' }], 'list_program_commercial_queue', { after_id: 'z', limit: 50 }],
  ['getProgramSocialEvidence', ['a'], 'get_program_social_evidence', { application_id: 'a' }],
  ['createProgramOffer', ['a', { x: 1 }, 3, 'k', 's'], 'create_program_offer', { ...confirmed, offer: { x: 1 } }],
  [
    'acceptProgramOffer',
    ['a', 'o', 'od', 3, 'k', 's'],
    'accept_program_offer',
    { ...confirmed, offer_id: 'o', offer_digest: 'od' },
  ],
  ['reopenProgramTerms', ['a', 'why', 3, 'k', 's'], 'reopen_program_terms', { ...confirmed, reason: 'why' }],
  [
    'amendProgramSocialProfiles',
    ['a', ['p'], 'why', 3, 'k'],
    'amend_program_social_profiles',
    { ...change, profiles: ['p'], reason: 'why' },
  ],
  [
    'issueProgramSocialChallenge',
    ['a', '@x', true, 3, 'k'],
    'issue_program_social_challenge',
    { ...change, canonical_account: '@x', regenerate: true },
  ],
  [
    'verifyProgramSocialChallenge',
    ['a', observation, 3, 'k', 's'],
    'verify_program_social_challenge',
    { ...confirmed, ...observationSent },
  ],
  ['getProgramContract', ['a'], 'get_program_contract', { application_id: 'a' }],
  ['listProgramContractQueue', [], 'list_program_contract_queue', { after_id: null, limit: 25 }],
  ['getProgramContractOptions', ['a', 'tr'], 'get_program_contract_options', { application_id: 'a', ui_locale: 'tr' }],
  [
    'getProgramContractDocument',
    ['a', 'd', 'tr'],
    'get_program_contract_document',
    { application_id: 'a', document_id: 'd', ui_locale: 'tr' },
  ],
  [
    'requestProgramContractDraft',
    ['a', draft, 3, 'k', 's'],
    'request_program_contract_draft',
    { ...confirmed, template_id: 't', authority_id: 'au', ui_locale: 'tr' },
  ],
  [
    'reviewProgramContract',
    ['a', { ...read, decision: 'approve', reason: 'why' }, 3, 'k', 's'],
    'review_program_contract',
    { ...confirmed, ...readSent, decision: 'approve', reason: 'why' },
  ],
  [
    'acceptProgramContract',
    ['a', acceptance, 3, 'k'],
    'accept_program_contract',
    {
      ...change,
      ...readSent,
      ...acceptanceSent,
    },
  ],
];

test.each(operations)('%s', async (operation, args, procedure, sent) => {
  const rpc = vi.fn(async () => ({ data: { as: 'it came' }, error: null, status: 200 }));
  const client = createProgramApplicationClient({ rpc } as unknown as Client);
  const run = client[operation] as (...args: unknown[]) => Promise<unknown>;
  expect(await run(...args)).toEqual({ ok: true, data: { as: 'it came' } });
  const withPrefix = Object.fromEntries(Object.entries(sent).map(([name, value]) => [`target_${name}`, value]));
  expect(rpc.mock.calls).toEqual([[procedure, withPrefix]]);
  expect(Object.keys(client)).toHaveLength(operations.length);
});

test.each([
  [{ message: 'OFFER_EXPIRED', code: 'P0001' }, 400, 'OFFER_EXPIRED'],
  [{ message: 'OFFER_EXPIRED yesterday', code: 'P0001' }, 400, 'SERVER_ERROR'],
  [{ message: 'permission denied', code: '42501' }, 403, 'FORBIDDEN'],
  [{ message: 'MFA_REQUIRED', code: '42501' }, 403, 'MFA_REQUIRED'],
  [{ message: 'TypeError: Failed to fetch', code: '' }, 0, 'NETWORK_ERROR'],
  [undefined, 0, 'NETWORK_ERROR'],
])('%j with the status %i is %s', async (error, status, code) => {
  const rpc = async () => (error ? { data: null, error, status } : Promise.reject(new TypeError('Failed to fetch')));
  const client = createProgramApplicationClient({ rpc } as unknown as Client);
  expect(await client.getProgramIntakeStatus()).toEqual({ ok: false, error: { code, message: code } });
});
