/*
 * Drives the secret store on real files in a temporary folder, with a provider that reports
 * Windows and leaves encryption to Electron's `safeStorage`. The tests follow a secret from
 * storing to removal, then move and damage its file, list the keys, and try wrong arguments and
 * systems that can't encrypt.
 */
import { cpSync, mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { app, safeStorage } from 'electron';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { createWindowsSecretStore, type SecretProvider, type SecretStore } from './desktopSecretStore.ts';

/**
 * In capitals, because the folder's name is in lower case and both spellings have to find the same
 * secret.
 */
const ada = 'ABCDEF01-0000-4000-8000-00000000000A';
const folderOf = (account: string) => join(userData, 'secure-secrets-v1', account.toLowerCase());
/**
 * Names Windows whatever system runs the tests. The last test replaces one property at a time.
 */
const working: SecretProvider = {
  platform: 'win32',
  isReady: () => true,
  storage: {
    isEncryptionAvailable: () => true,
    encryptString: text => safeStorage.encryptString(text),
    decryptString: hidden => safeStorage.decryptString(hidden),
  },
};

let userData: string;
let store: SecretStore;

beforeEach(() => {
  userData = mkdtempSync(join(tmpdir(), 'secrets-'));
  app.setPath('userData', userData);
  store = createWindowsSecretStore(userData, working);
});
afterEach(() => rmSync(userData, { recursive: true }));

test('keeps a secret out of sight until it is removed', () => {
  expect(store.get(ada, 'zuvan.auth.session')).toBeNull();
  store.set(ada, 'zuvan.auth.session', 'first');
  store.set(ada, 'zuvan.auth.session', 'rosebud');
  expect(store.get(ada.toLowerCase(), 'zuvan.auth.session')).toBe('rosebud');
  // A single file after two writes: the second replaced the first and left nothing beside it.
  expect(readdirSync(folderOf(ada))).toEqual(['zuvan.auth.session.secret']);
  // Latin-1 gives each byte one character, so this searches the raw bytes of the file.
  expect(readFileSync(join(folderOf(ada), 'zuvan.auth.session.secret'), 'latin1')).not.toContain('rosebud');
  store.delete(ada, 'zuvan.auth.session');
  // Removing what is already gone must not fail.
  store.delete(ada, 'zuvan.auth.session');
  expect(store.get(ada, 'zuvan.auth.session')).toBeNull();
});

test('refuses a file that was damaged or belongs elsewhere', () => {
  // Only the first "A" is replaced, which is enough for another valid account.
  const eve = ada.replace('A', 'E');
  store.set(ada, 'zuvan.auth.session', 'rosebud');
  const file = join(folderOf(ada), 'zuvan.auth.session.secret');
  // Both copies are undamaged, so their refusal shows that a secret is bound to its account and
  // its key and can't be moved by copying the file.
  cpSync(file, join(folderOf(eve), 'zuvan.auth.session.secret'));
  cpSync(file, join(folderOf(ada), 'zuvan.auth.other.secret'));
  expect(() => store.get(eve, 'zuvan.auth.session')).toThrow('SECURE_SECRET_STORE_READ_FAILED');
  expect(() => store.get(ada, 'zuvan.auth.other')).toThrow('SECURE_SECRET_STORE_READ_FAILED');
  writeFileSync(file, readFileSync(file).subarray(0, -4));
  expect(() => store.get(ada, 'zuvan.auth.session')).toThrow('SECURE_SECRET_STORE_READ_FAILED');
});

test('lists what it keeps and nothing else', () => {
  // The account has no folder yet, which counts as an empty list and not as a failure.
  expect(store.listMetadata(ada)).toEqual([]);
  store.set(ada, 'zuvan.b.key', '');
  store.set(ada, 'zuvan.a.key', '');
  // A temporary file, a name without the form of a key and, below, a folder named like a secret:
  // none of them may be listed. The keys are expected in order of name, though b was stored first.
  for (const name of ['zuvan.c.key.secret.1.tmp', 'other.secret']) writeFileSync(join(folderOf(ada), name), '');
  mkdirSync(join(folderOf(ada), 'zuvan.d.key.secret'));
  expect(store.listMetadata(ada)).toEqual([{ key: 'zuvan.a.key' }, { key: 'zuvan.b.key' }]);
});

// The wrong keys have a capital letter, only two parts, or a last part of 41 letters. The value
// has 32,769 characters but 65,537 bytes in UTF-8, one more than 64 KiB.
test.each([
  ['account', 'zuvan.auth.session', '', 'INVALID_SECRET_ACCOUNT'],
  [ada, 'zuvan.auth.Session', '', 'INVALID_SECRET_KEY'],
  [ada, 'zuvan.auth', '', 'INVALID_SECRET_KEY'],
  [ada, `zuvan.auth.${'a'.repeat(41)}`, '', 'INVALID_SECRET_KEY'],
  [ada, 'zuvan.auth.session', `${'ü'.repeat(32_768)}u`, 'INVALID_SECRET_VALUE'],
])('refuses account %s, key %s', (account, key, value, code) => {
  expect(() => store.set(account, key, value)).toThrow(code);
  // The refusal comes before anything is written, even the account's folder.
  expect(readdirSync(userData)).toEqual([]);
});

test.each<[string, Partial<SecretProvider>]>([
  ['on another system', { platform: 'linux' }],
  ['before the shell is ready', { isReady: () => false }],
  ['without encryption', { storage: { ...working.storage, isEncryptionAvailable: () => false } }],
])('keeps nothing %s', (_, change) => {
  const unable = createWindowsSecretStore(userData, { ...working, ...change });
  // Asking for availability answers with a word, whereas reading and writing throw.
  expect(unable.isAvailable()).toBe('UNAVAILABLE');
  expect(() => unable.get(ada, 'zuvan.auth.session')).toThrow('SECURE_SECRET_STORE_UNAVAILABLE');
  expect(() => unable.set(ada, 'zuvan.auth.session', '')).toThrow('SECURE_SECRET_STORE_UNAVAILABLE');
});
