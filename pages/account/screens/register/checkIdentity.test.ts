/*
 * Pins down the order and the limits of `checkIdentity` with a fixed list of countries and a fixed
 * clock. One complete draft serves as the base, and each case changes only what it is about.
 * Several cases carry a second fault on purpose, to show which one is reported first.
 */
import { expect, test } from 'vitest';
import type { HandleAvailability } from '../../registration/registrationGateway.ts';
import { checkIdentity } from './checkIdentity.ts';
import { emptyRegistration, type RegistrationDraft } from './registrationDraft.ts';

const countries = [
  { code: 'DE', minimumAge: 16 },
  { code: 'TR', minimumAge: 18 },
] as const;
/**
 * A leap day, sixteen years before `today` to the day: just old enough for the 16 of DE.
 */
const born = { day: '29', month: '2', year: '2008' };
/**
 * Spaces and capitals are there to be cleaned up. Email address and password stay empty because
 * the check ignores them.
 */
const mira = { ...emptyRegistration, ...born, fullName: ' Mira N. ', username: 'Mira.N', country: 'DE' };
const today = new Date('2024-02-29T12:00:00Z');
/**
 * Null as `handle` means that no answer has come yet. It doesn't trigger the default, as only
 * undefined does.
 */
const check = (changes: Partial<RegistrationDraft>, handle: HandleAvailability | null = 'AVAILABLE', now = today) =>
  checkIdentity({ ...mira, ...changes }, countries, handle, now);

test('a complete form yields the identity in the form that the service takes', () => {
  expect(check({})).toEqual({
    kind: 'ready',
    identity: { fullName: 'Mira N.', username: 'mira.n', birthDate: '2008-02-29', country: 'DE' },
  });
});

// The missing day must not hide the missing country, nor the null answer the age or the name. 2007
// had no 29 February. The clock of the young case stands one second before the birthday in UTC.
test.each<[string, ReturnType<typeof check>, object]>([
  ['no country', check({ country: null, day: '' }), { field: 'country', text: 'reviewFields' }],
  ['a day that never was', check({ year: '2007' }), { field: 'birthDate', text: 'invalidBirthDate' }],
  ['a day to come', check({ day: '1', month: '3', year: '2024' }), { field: 'birthDate', text: 'invalidBirthDate' }],
  ['somebody too young', check({}, null, new Date('2024-02-28T23:59:59Z')), { kind: 'underage', minimumAge: 16 }],
  ['a short name', check({ fullName: ' M ' }, null), { field: 'fullName', text: 'fullNameInvalid' }],
  ['an impossible username', check({ username: 'm' }), { field: 'username', text: 'checkFailed' }],
  ['a username that is still being checked', check({}, null), { field: 'username', text: 'checkFailed' }],
  ['a username that is taken', check({}, 'UNAVAILABLE'), { field: 'username', text: 'unavailable' }],
])('stops at %s', (_, result, expected) => {
  expect(result).toMatchObject(expected);
});

// Sixteen is below the 18 listed for TR, and still the draft is let through.
test('for Turkey the service decides about the age', () => {
  expect(check({ country: 'TR' }).kind).toBe('ready');
});
