import { expect, test, vi } from 'vitest';
import type { AuthSession } from '#core/backend/authSession.ts';
import { type ResumeEvent, sleepWakeResumeService } from '#core/network/sleepWakeResumeService.ts';
import { createStore } from '#core/state/store.ts';
import { legal_acceptance_events, legal_policy_versions } from '#local/backend/modules/people/termsAcceptance.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import type { Account } from '../session/currentAccount.ts';
import { isMissingLegalStatusProcedure } from './acceptance/isMissingLegalStatusProcedure.ts';
import {
  type LegalAcceptanceStatus,
  parseLegalAcceptanceStatusRows,
  unavailable,
} from './acceptance/legalAcceptanceStatus.ts';
import { mapLegalAcceptanceError } from './acceptance/mapLegalAcceptanceError.ts';
import { readOlderBackend } from './acceptance/readOlderBackend.ts';
import { createLegalAcceptance, type LegalAcceptanceService } from './legalAcceptanceService.ts';
import { createTermsCheck } from './termsCheck.ts';

const world = openSmallWorld();

const { id } = smallPeople.ben;
const signedIn = { status: 'signedIn', session: { user: { id } } as AuthSession } as const;

test('whoever accepted older terms reads the new ones, accepts and goes on', async () => {
  const account = createStore<Account>({ status: 'signedOut' });
  const service = createLegalAcceptance({ getClient: () => world.ben });
  const check = createTermsCheck({ account, service });
  const standing = () => check.standing.getSnapshot();
  const onResume = vi.spyOn(sleepWakeResumeService, 'onResume');
  const stop = check.follow();
  expect(standing()).toBe('passed');
  account.set(signedIn);
  expect(standing()).toBe('unknown');
  await vi.waitFor(() => expect(standing()).toBe('passed'));

  world.db(legal_acceptance_events).update({ user_id: id }, { terms_version: '0' });
  await check.check();
  expect([standing(), check.status.getSnapshot()?.availability]).toEqual(['due', 'available']);
  expect(await check.accept()).toBeUndefined();
  expect(standing()).toBe('passed');
  expect((await readOlderBackend(world.ben, id, AbortSignal.timeout(5000))).availability).toBe('unavailable');

  for (const policy_key of ['terms', 'privacy'] as const) {
    world.db(legal_policy_versions).insert({ policy_key, current_version: '1' });
  }
  expect(await readOlderBackend(world.ben, id, AbortSignal.timeout(5000))).toMatchObject({ accepted: true });
  world.db(legal_policy_versions).update({ policy_key: 'terms' }, { current_version: '2' });
  await check.check();
  expect(check.status.getSnapshot()).toMatchObject({ availability: 'unavailable', errorCode: 'POLICY_CHANGED' });
  expect(await check.accept()).toBe('POLICY_CHANGED');

  world.db(legal_policy_versions).update({ policy_key: 'terms' }, { current_version: '1' });
  onResume.mock.calls[0]![0]({} as ResumeEvent);
  await vi.waitFor(() => expect(standing()).toBe('passed'));
  stop();
});

test('an answer that comes after somebody else has signed in says nothing about them', async () => {
  const account = createStore<Account>(signedIn);
  const answer = Promise.withResolvers<Awaited<ReturnType<LegalAcceptanceService['acceptCurrent']>>>();
  const status = parseLegalAcceptanceStatusRows([row]);
  const check = createTermsCheck({
    account,
    service: { getStatus: async () => status, acceptCurrent: () => answer.promise },
  });
  const stop = check.follow();
  const accepting = check.accept();
  account.set({ status: 'signedIn', session: { user: { id: smallPeople.ada.id } } as AuthSession });
  await vi.waitFor(() => expect(check.standing.getSnapshot()).toBe('passed'));
  answer.resolve({ ok: true, data: status });
  await accepting;
  expect(check.standing.getSnapshot()).toBe('passed');
  stop();
});

test('nobody is led back to the terms by a question from before they got in', async () => {
  const late = Promise.withResolvers<LegalAcceptanceStatus>();
  const getStatus = vi.fn(async () => parseLegalAcceptanceStatusRows([row])).mockReturnValueOnce(late.promise);
  const check = createTermsCheck({
    account: createStore<Account>(signedIn),
    service: { getStatus, acceptCurrent: vi.fn() },
  });
  const asking = check.check();
  await check.check();
  expect(check.standing.getSnapshot()).toBe('passed');
  late.resolve(unavailable());
  await asking;
  expect(check.standing.getSnapshot()).toBe('passed');
});

const row = {
  current_terms_version: '1',
  current_privacy_version: '1',
  source: 'registration',
  accepted_terms_version: '1',
  accepted_privacy_version: '1',
  accepted_at: '2026-01-01T10:00:00.123456+00:00',
};
const nothing = { accepted_terms_version: null, accepted_privacy_version: null, accepted_at: null, source: null };

test.each([
  [[row], 'accepted'],
  [[{ ...row, accepted_privacy_version: '0' }], 'not accepted'],
  [[{ ...row, ...nothing }], 'not accepted'],
  [[{ ...row, current_terms_version: '2' }], 'POLICY_CHANGED'],
  [[{ ...row, accepted_at: '2026-01-01 10:00:00Z' }], 'SERVICE_UNAVAILABLE'],
  [[{ ...row, source: 'hearsay' }], 'SERVICE_UNAVAILABLE'],
  [[row, row], 'SERVICE_UNAVAILABLE'],
  [null, 'SERVICE_UNAVAILABLE'],
])('%j: %s', (rows, outcome) => {
  const { accepted, errorCode } = parseLegalAcceptanceStatusRows(rows);
  expect(errorCode ?? (accepted ? 'accepted' : 'not accepted')).toBe(outcome);
});

test.each([
  [{ message: 'LEGAL_VERSION_MISMATCH' }, { code: 'POLICY_CHANGED' }],
  [
    { message: 'JWT has expired', code: 'PGRST303' },
    { code: 'SESSION_CHANGED', causeCode: 'PGRST303' },
  ],
  [{ message: 'ACCOUNT_PROFILE_REQUIRED' }, { code: 'PROFILE_REQUIRED' }],
  [new DOMException('Aborted', 'AbortError'), { code: 'TIMEOUT', causeCode: 'AbortError' }],
  [{ message: 'request timed out' }, { code: 'TIMEOUT' }],
  [null, { code: 'SERVICE_UNAVAILABLE' }],
])('%j means %j', (error, failure) => {
  expect(mapLegalAcceptanceError(error)).toEqual({ ...failure, message: expect.any(String) });
});

test.each([
  ['42883', 'function public.get_current_legal_acceptance_status(uuid) does not exist', true],
  ['42883', 'function now_and_then() does not exist', false],
  ['PGRST202', 'Could not find the function public.get_current_legal_acceptance_status(expected_user_id)', true],
])('%s, %s: the procedure is missing: %s', (code, message, isMissing) => {
  expect(isMissingLegalStatusProcedure({ code, message })).toBe(isMissing);
});
