import { users } from '../../core/accountTables.ts';
import type { Database } from '../../core/database.ts';
import { onNewUser, onRegistration, rpc } from '../../core/module.ts';
import { currentTime, fail, now, table, text, time, uuid } from '../../core/schema.ts';
import { randomHex } from '../../core/secrets.ts';
import { findByHandle } from '../people/handles.ts';
import { profiles } from '../people/profiles.ts';
import { currentVersions } from '../people/termsAcceptance.ts';
import { registrationCountries } from './registrationCountries.ts';

export interface RegistrationForm {
  email: string;
  fullName: string;
  username: string;
  birthDate: string;
  country: string;
  terms: string;
  privacy: string;
  deviceId: string;
}

/** What a person stated about themselves: first under a ticket, then under their account. */
export const registrations = table({
  ticket: text.pk,
  user_id: uuid.null.unique.refs('auth.users', 'cascade'),
  email: text.index,
  full_name: text,
  username: text.index,
  birth_date: text,
  country: text,
  terms_version: text,
  privacy_version: text,
  device_id: text,
  created_at: now,
  redeemed_at: time.null,
});

/** Devices on which somebody stated too low an age for Turkey: another birth date doesn't help there. */
export const underage_devices = table({ device_id: text.pk, refused_at: now });

const lifetimeMs = 3_600_000;

function isFresh({ created_at }: { created_at: string }): boolean {
  return Date.parse(created_at) > Date.now() - lifetimeMs;
}

/** Whoever mistyped their address comes back with another one: the name that they hold already is free to them. */
export function isHandleFree(db: Database, username: string, form?: RegistrationForm): boolean {
  if (!/^[a-z0-9][a-z0-9._]{2,23}$/.test(username)) return false;
  const isOwn = (other: { email: string; device_id: string }) =>
    other.email === form?.email || other.device_id === form?.deviceId;
  const holder = db(profiles).find({ username });
  if (holder) {
    const registration = db(registrations).find({ user_id: holder.id });
    return !db(users).get(holder.id)?.email_confirmed_at && registration !== undefined && isOwn(registration);
  }
  // A name that somebody gave up a short time ago still leads to them.
  if (findByHandle(db, username)) return false;
  return db(registrations)
    .where({ username, redeemed_at: null })
    .every(other => isOwn(other) || !isFresh(other));
}

/** Born on 29 February, a person comes of age on the 28th of a shorter one. */
function hasReachedAge(birthDate: string, years: number): boolean {
  const [year = 0, month = 0, day = 0] = birthDate.split('-').map(Number);
  const lastOfMonth = new Date(Date.UTC(year + years, month, 0)).getUTCDate();
  return Date.UTC(year + years, month - 1, Math.min(day, lastOfMonth)) <= Date.now();
}

/** Whoever has never said how old they are was asked elsewhere. */
export function isAdult(db: Database, user_id: string): boolean {
  const stated = db(registrations).find({ user_id });
  return !stated || hasReachedAge(stated.birth_date, 18);
}

export function issueTicket(db: Database, form: RegistrationForm): string {
  const { email, fullName, username, birthDate, country, terms, privacy, deviceId } = form;
  const { terms_version, privacy_version } = currentVersions(db);
  if (terms !== terms_version || privacy !== privacy_version) fail('REGISTRATION_LEGAL_VERSION');
  const { minimumAge } = registrationCountries.find(({ code }) => code === country) ?? fail('REGISTRATION_COUNTRY');
  const born = new Date(birthDate);
  if (Number.isNaN(born.getTime()) || born.toISOString().slice(0, 10) !== birthDate) fail('REGISTRATION_BIRTH_DATE');
  if (country === 'TR' && db(underage_devices).get(deviceId)) fail('REGISTRATION_TR_DEVICE_LOCKED');
  if (!hasReachedAge(birthDate, minimumAge)) {
    if (country !== 'TR') fail('REGISTRATION_UNDERAGE');
    db(underage_devices).insert({ device_id: deviceId });
    fail('REGISTRATION_TR_ADULT_ONLY');
  }
  if (!isHandleFree(db, username, form)) fail('REGISTRATION_USERNAME');
  const { ticket } = db(registrations).insert({
    ticket: randomHex(32),
    email: email.trim().toLowerCase(),
    full_name: fullName,
    username,
    birth_date: birthDate,
    country,
    terms_version: terms,
    privacy_version: privacy,
    device_id: deviceId,
  });
  return ticket;
}

/** The ticket is the only way in, and it works once. */
export const redeemedTicket = onRegistration(({ db }, email, { registration_ticket_v1: ticket, ...data }) => {
  const registration = db(registrations).get(String(ticket));
  if (registration?.email !== email || registration.redeemed_at || !isFresh(registration)) {
    return fail('REGISTRATION_TICKET_REQUIRED', '42501');
  }
  const unused = db(profiles).find({ username: registration.username });
  if (unused) {
    db(profiles).delete({ id: unused.id });
    db(users).delete({ id: unused.id });
  }
  db(registrations).update({ ticket: registration.ticket }, { redeemed_at: currentTime() });
  return { ...data, username: registration.username, display_name: data.display_name || registration.full_name };
});

export const registeredAccount = onNewUser(({ db }, { id, email }) => {
  const redeemed = db(registrations)
    .where({ email, user_id: null })
    .find(({ redeemed_at }) => redeemed_at !== null);
  if (redeemed) db(registrations).update({ ticket: redeemed.ticket }, { user_id: id });
});

/** Profiles show it. People who came through a provider never named one. */
export const get_profile_registration_country_v1 = rpc(
  { p_profile_id: uuid },
  ({ db, me: _ }, { p_profile_id }) => db(registrations).find({ user_id: p_profile_id })?.country ?? null,
);
