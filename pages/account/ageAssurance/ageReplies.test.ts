import { beforeAll, expect, test, vi } from 'vitest';
import { serverClock } from '#core/backend/serverClock.ts';
import { readAgeStatus, readChallenge, readPortalAddress } from './ageReplies.ts';

/** The clock of this computer is an hour behind. */
const now = Date.now() + 3_600_000;
beforeAll(() => void vi.spyOn(serverClock, 'now').mockReturnValue(now));

const after = (seconds: number) => new Date(now + seconds * 1000).toISOString();
const verified = { status: 'verified', reason: 'ALLOWED', available: true, verifiedUntil: after(60) };
const required = { status: 'verification_required', reason: 'AGE_UNCHECKED', available: true, verifiedUntil: null };
const challenge = {
  status: 'pending',
  challengeId: 'C0000000-0000-4000-8000-000000000001',
  expiresAt: after(900),
  authorizationUrl: 'https://www.turkiye.gov.tr/proof?for=corvela',
};

test.each([
  ['a proof that holds', verified, true],
  ['one that has just ended', { ...verified, verifiedUntil: after(-1) }, false],
  ['one for another reason', { ...verified, reason: 'TRUST_ME' }, false],
  ['a check that is still due', required, true],
  ['one by file', { ...required, delivery: 'upload' }, true],
  ['one by file that takes none', { ...required, delivery: 'upload', available: false }, false],
  ['no proof, with an end', { ...required, status: 'unavailable', verifiedUntil: after(60) }, false],
  ['a refusal that can be proven away', { ...required, status: 'restricted' }, false],
  ['a reason in words', { ...required, reason: 'not yet' }, false],
])('%s is believed or not', (_, reply, isBelieved) => expect(readAgeStatus(reply) !== undefined).toBe(isBelieved));

test.each([
  ['14 minutes', { expiresAt: after(14 * 60) }, true],
  ['16 minutes', { expiresAt: after(16 * 60) }, false],
  ['an id that is none', { challengeId: '{C0000000-0000-4000-8000-000000000001}' }, false],
])('a challenge of %s is taken or not', (_, change, isTaken) =>
  expect(readChallenge({ ...challenge, ...change }) !== undefined).toBe(isTaken),
);

test.each([
  ['https://turkiye.gov.tr/', true],
  [challenge.authorizationUrl, true],
  ['http://turkiye.gov.tr/', false],
  ['https://turkiye.gov.tr:8443/', false],
  ['https://turkiye.gov.tr/#', false],
  ['https://me:pass@turkiye.gov.tr/', false],
  ['https://turkiye.gov.tr.example/', false],
])('%s is the portal or not', (authorizationUrl, isPortal) =>
  expect(readPortalAddress({ ...challenge, authorizationUrl }) !== undefined).toBe(isPortal),
);
