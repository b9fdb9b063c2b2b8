import { isSyntacticallyValidHandle, normalizePublicIdentifier } from '#core/identifiers/publicIdentifier.ts';

/** What the service asks of everybody who registers. */
export interface RegistrationIdentity {
  readonly fullName: string;
  /** The normalised handle. */
  readonly username: string;
  /** YYYY-MM-DD. */
  readonly birthDate: string;
  /** Two capital letters. */
  readonly country: string;
}

export const normalizeHandleCandidate = (typed: string): string => normalizePublicIdentifier(typed);

export const isValidHandleCandidate = (typed: string): boolean =>
  isSyntacticallyValidHandle(normalizeHandleCandidate(typed));

export function isValidFullName(typed: string): boolean {
  const { length } = [...typed.trim()];
  return length >= 2 && length <= 100;
}

/** YYYY-MM-DD, or null for a day that never was. */
export function parseBirthDate({ day, month, year }: { day: string; month: string; year: string }): string | null {
  if (!/^\d{1,2}$/.test(day) || !/^\d{1,2}$/.test(month) || !/^\d{4}$/.test(year) || year === '0000') return null;
  const date = `${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`;
  return isCalendarDate(date) ? date : null;
}

/** Always passes for Turkey, where the gateway decides. */
export function passesRegistrationAgeCheck(
  birthDate: string,
  country: string,
  minimumAge: number,
  now = new Date(),
): boolean {
  return country === 'TR' || hasReachedAge(birthDate, minimumAge, now);
}

function hasReachedAge(birthDate: string, age: number, now: Date): boolean {
  if (!Number.isInteger(age) || age < 1 || !isCalendarDate(birthDate)) return false;
  const anniversary = String(Number(birthDate.slice(0, 4)) + age).padStart(4, '0') + birthDate.slice(4);
  // Who was born on 29 February comes of age on the 28th of a shorter one.
  const day = isCalendarDate(anniversary) ? anniversary : anniversary.replace('02-29', '02-28');
  return day <= now.toISOString().slice(0, 10);
}

function isCalendarDate(text: string): boolean {
  const date = new Date(`${text}T00:00:00Z`);
  return /^\d{4}-\d\d-\d\d$/.test(text) && !Number.isNaN(date.getTime()) && date.toISOString().startsWith(text);
}
