/*
 * Turns a typed draft into the identity to be sent, or into the first reason why that can't be
 * done. The steps run from country to date of birth, age, name and username, and the first failure
 * ends the check. It changes nothing and reads the clock only through `now`, so the same arguments
 * give the same result.
 */
import type { HandleAvailability, RegistrationCountry } from '../../registration/registrationGateway.ts';
import {
  isValidFullName,
  isValidHandleCandidate,
  normalizeHandleCandidate,
  parseBirthDate,
  passesRegistrationAgeCheck,
  type RegistrationIdentity,
} from '../../registration/registrationRules.ts';
import type { RegistrationDraft } from './registrationDraft.ts';

export type IdentityField = 'country' | 'birthDate' | 'fullName' | 'username';

export type IdentityCheck =
  | { readonly kind: 'ready'; readonly identity: RegistrationIdentity }
  | { readonly kind: 'underage'; readonly minimumAge: number }
  | {
      readonly kind: 'invalid';
      readonly field: IdentityField;
      readonly text: 'reviewFields' | 'invalidBirthDate' | 'fullNameInvalid' | 'checkFailed' | 'unavailable';
    };

/** The first thing that stands in the way decides. */
export function checkIdentity(
  draft: RegistrationDraft,
  countries: readonly RegistrationCountry[],
  handle: HandleAvailability | null,
  now = new Date(),
): IdentityCheck {
  // Comes first because the minimum age is taken from the country. A code that is not in the list
  // counts as no choice.
  const country = countries.find(({ code }) => code === draft.country);
  if (!country) return { kind: 'invalid', field: 'country', text: 'reviewFields' };
  const birthDate = parseBirthDate(draft);
  // Both are year-month-day strings, so comparing text compares dates: "2024-03-01" is after
  // "2024-02-29". Today is the current day in UTC.
  if (!birthDate || birthDate > now.toISOString().slice(0, 10)) {
    return { kind: 'invalid', field: 'birthDate', text: 'invalidBirthDate' };
  }
  if (!passesRegistrationAgeCheck(birthDate, country.code, country.minimumAge, now)) {
    return { kind: 'underage', minimumAge: country.minimumAge };
  }
  if (!isValidFullName(draft.fullName)) return { kind: 'invalid', field: 'fullName', text: 'fullNameInvalid' };
  // No answer is not taken as a yes: a running or failed check stops here too.
  if (!isValidHandleCandidate(draft.username) || handle === null || handle === 'UNKNOWN') {
    return { kind: 'invalid', field: 'username', text: 'checkFailed' };
  }
  if (handle === 'UNAVAILABLE') return { kind: 'invalid', field: 'username', text: 'unavailable' };
  const username = normalizeHandleCandidate(draft.username);
  // Only now are the values cleaned: " Mira N. " becomes "Mira N.".
  return {
    kind: 'ready',
    identity: { fullName: draft.fullName.trim(), username, birthDate, country: country.code },
  };
}
