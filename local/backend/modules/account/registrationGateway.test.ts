/*
 * Drives registration and sign-in through the Supabase client against one started backend. The
 * tests share its database and build on each other: accounts, locked devices and mails stay from
 * one to the next, so their order matters. `call` reduces each gateway reply to its data or its
 * refusal code, which keeps the expectations short.
 */
import { createClient, FunctionsHttpError } from '@supabase/supabase-js';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { exportsOf } from '../../core/moduleExports.ts';
import { type Backend, startBackend } from '../../core/startBackend.ts';
import * as handles from '../people/handles.ts';
import * as people from '../people/profiles.ts';
import * as legal from '../people/termsAcceptance.ts';
import * as gateway from './registrationGateway.ts';
import * as tickets from './registrationTickets.ts';
import * as restrictions from './restrictions.ts';

let backend: Backend;
/**
 * Each call makes a new client that stores no session, so no request inherits an earlier sign-in.
 */
const connect = () => createClient(backend.address, backend.publicKey, { auth: { persistSession: false } });

/** The reply, or the code of the refusal. */
async function call(action: string, fields: object = {}) {
  const { data, error } = await connect().functions.invoke('registration-gateway', { body: { action, ...fields } });
  // The client keeps the HTTP response in `error.context`, and the refusal code is in its JSON
  // body.
  return error instanceof FunctionsHttpError ? (await error.context.json()).code : data;
}

const password = 'correct horse';
/**
 * The basis of the other forms. Spreading it also copies `deviceId`, which decides whether a name
 * counts as one's own and whether a device is locked.
 */
const form = {
  email: 'mira@example.test',
  fullName: 'Mira Novak',
  username: 'mira.n',
  birthDate: '1994-02-28',
  country: 'DE',
  terms: '1',
  privacy: '1',
  deviceId: 'b7f0c9f0-3b52-4b1e-9a51-0d3c1f1c7c11',
};

beforeAll(async () => {
  backend = await startBackend({
    modules: exportsOf({ ...people, ...handles, ...legal, ...gateway, ...tickets, ...restrictions }),
  });
});
afterAll(() => backend.stop());

test('a ticket opens one account, which signs in by either name once its address is confirmed', async () => {
  const { auth } = connect();
  const signUp = (ticket: unknown) =>
    auth.signUp({
      email: form.email,
      password,
      options: { data: { display_name: '', registration_ticket_v1: ticket } },
    });
  // A missing ticket is looked up as the text `undefined`, which matches no registration.
  expect((await signUp(undefined)).error?.message).toBe('REGISTRATION_TICKET_REQUIRED');
  const { ticket } = await call('prepare', form);
  expect(ticket).toMatch(/^[0-9a-f]{64}$/);
  expect((await signUp(ticket)).error).toBeNull();
  // The first sign-up set `redeemed_at`, so the same ticket is refused although it is still fresh.
  expect((await signUp(ticket)).error?.message).toBe('REGISTRATION_TICKET_REQUIRED');

  const signIn = (identifier: string) => call('login', { identifier, password });
  expect(await signIn(form.email)).toBe('EMAIL_NOT_CONFIRMED');
  // The wrong password has to give the general refusal here too: that the address is unconfirmed
  // is told only along with the right password.
  expect(await call('login', { identifier: form.email, password: 'guess' })).toBe('INVALID_CREDENTIALS');
  const link = new URL(backend.mails()[0]?.link ?? '');
  await auth.verifyOtp({ token_hash: link.searchParams.get('token_hash') ?? '', type: 'signup' });
  const session = await signIn(form.username);
  expect(await signIn(form.email)).toEqual({ access_token: expect.any(String), refresh_token: expect.any(String) });
  const { data } = await auth.setSession(session);
  // The empty `display_name` gives way to the full name from the form. `toEqual` also shows that
  // the ticket was not kept in the metadata.
  expect(data.user?.user_metadata).toEqual({ display_name: form.fullName, username: form.username });
  expect(backend.db(tickets.registrations).find({ user_id: data.user?.id ?? '' })?.country).toBe('DE');
  expect(await call('handle', { username: form.username })).toEqual({ available: false });
});

test('a mistyped address takes nobody’s own username away', async () => {
  const { auth } = connect();
  const noor = { ...form, username: 'noor', deviceId: crypto.randomUUID() };
  const register = async (email: string) => {
    const { ticket } = await call('prepare', { ...noor, email });
    return (await auth.signUp({ email, password, options: { data: { registration_ticket_v1: ticket } } })).error;
  };
  // The ticket is issued, but sign-up refuses the address. The pending registration doesn't block
  // the next attempt, because that one comes from the same device.
  expect((await register('noor@exmaple'))?.code).toBe('email_address_invalid');
  expect(await register('noor@exmaple.test')).toBeNull();
  // Another address and another device: neither matches the unconfirmed holder's registration, so
  // the name stays taken.
  const stranger = { ...noor, email: 'other@example.test', deviceId: crypto.randomUUID() };
  expect(await call('prepare', stranger)).toBe('REGISTRATION_USERNAME');
  // The device matches and the earlier account is unconfirmed, so redeeming this ticket deletes
  // that account and gives its name to the new one.
  expect(await register('noor@example.test')).toBeNull();
  // Several mails have been sent by now, so this counts on the newest one standing first.
  const link = new URL(backend.mails()[0]?.link ?? '');
  await auth.verifyOtp({ token_hash: link.searchParams.get('token_hash') ?? '', type: 'signup' });
  expect(await call('login', { identifier: 'noor', password })).toHaveProperty('access_token');
  // Once the address is confirmed, the same device no longer frees the name.
  expect(await call('prepare', { ...noor, email: 'third@example.test' })).toBe('REGISTRATION_USERNAME');
});

const turkish = { ...form, country: 'TR', email: 'can@example.test', username: 'can' };
/**
 * In 2030 this gives 2016-01-01, somebody who is 14 on every day of that year and so below the
 * lowest minimum of 15.
 */
const tooYoung = `${new Date().getUTCFullYear() - 14}-01-01`;
// The last two rows belong together in this order. The minor's attempt locks the device, and the
// next one, with an adult's birth date, is refused only because of that.
test.each([
  ['somebody too young', { ...form, birthDate: tooYoung }, 'REGISTRATION_UNDERAGE'],
  ['a day that never was', { ...form, birthDate: '2001-02-29' }, 'REGISTRATION_BIRTH_DATE'],
  ['older terms', { ...form, terms: '0' }, 'REGISTRATION_LEGAL_VERSION'],
  ['an unusable name', { ...form, username: 'Mira N' }, 'REGISTRATION_USERNAME'],
  ['minors in Turkey', { ...turkish, birthDate: tooYoung }, 'REGISTRATION_TR_ADULT_ONLY'],
  ['a second try on the same device', turkish, 'REGISTRATION_TR_DEVICE_LOCKED'],
])('refuses %s', async (_, fields, code) => {
  expect(await call('prepare', fields)).toBe(code);
});

test('stops answering somebody who guesses passwords', async () => {
  // Ten guesses are recorded as failures and the eleventh finds the limit reached. The gateway
  // counts and records without awaiting in between, so even simultaneous calls give exactly one
  // `RATE_LIMITED`.
  const guesses = Array.from({ length: 11 }, () => call('login', { identifier: 'victim', password: 'guess' }));
  expect((await Promise.all(guesses)).filter(code => code === 'RATE_LIMITED')).toHaveLength(1);
});

test('a name that somebody gave up a short time ago isn’t called free', async () => {
  const { db } = backend;
  // Any profile will do as holder, but one must be left from the earlier tests.
  const [holder] = db(people.profiles).where({});
  db(handles.former_handles).insert({ handle: 'old.name', user_id: holder!.id });
  expect(await call('handle', { username: 'old.name' })).toEqual({ available: false });
  db(handles.former_handles).update({ handle: 'old.name' }, { given_up_at: '2020-01-01T00:00:00Z' });
  expect(await call('handle', { username: 'old.name' })).toEqual({ available: true });
});
