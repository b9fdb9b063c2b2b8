/*
 * Checks the behaviour that callers of the electron module rely on here: gaps that name
 * themselves, folders, login items, encrypted text and pictures. The tests share one app and one
 * temporary folder, and their order matters: the test of secrets writes its key under the userData
 * that an earlier test has set.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { app, nativeImage, safeStorage, session } from 'electron';
import { afterAll, expect, test } from 'vitest';

const folder = mkdtempSync(join(tmpdir(), 'shell-test-'));
afterAll(() => rmSync(folder, { recursive: true }));

test('a member that is missing says so', () => {
  expect(() => session.fromPath('x')).toThrow("electron.session.fromPath isn't part of the local shell.");
  expect(() => app.on('gpu-info-update', () => {})).toThrow("app.on('gpu-info-update')");
  // Asking with "in" must not throw, so that code can look for a member before using it.
  expect('fromPath' in session).toBe(false);
});

test('the folder of the user must be absolute and exist', () => {
  expect(() => app.setPath('userData', 'relative')).toThrow();
  expect(() => app.setPath('userData', join(folder, 'missing'))).toThrow();
  app.setPath('userData', folder);
  expect(app.getPath('logs')).toBe(join(folder, 'logs'));
});

test('the login item is found by the program and arguments it was set with', () => {
  app.setLoginItemSettings({ openAtLogin: true, path: '/program', args: ['--hidden'] });
  const ask = (args: string[]) => app.getLoginItemSettings({ path: '/program', args });
  expect(ask(['--hidden'])).toMatchObject({ openAtLogin: true, executableWillLaunchAtLogin: true });
  // The program does start at login, but not with these arguments, so only openAtLogin is false.
  expect(ask([])).toMatchObject({ openAtLogin: false, executableWillLaunchAtLogin: true });
  expect(app.getLoginItemSettings()).toMatchObject({ openAtLogin: false, executableWillLaunchAtLogin: false });
});

test('secrets are unreadable on disk', () => {
  const hidden = safeStorage.encryptString('token');
  expect(hidden.includes('token')).toBe(false);
  expect(safeStorage.decryptString(hidden)).toBe('token');
  // Byte 20 lies within the tag, which fills bytes 15 to 30, so one flipped bit must make the
  // decryption fail.
  hidden[20] = (hidden[20] ?? 0) ^ 1;
  expect(() => safeStorage.decryptString(hidden)).toThrow();
});

// The first two are no whole pictures, just their opening bytes, which is as far as the check
// looks.
test.each([
  ['iVBORw0KGgo=', false],
  ['/9j/4AAQSkZJRg==', false],
  [btoa('<svg xmlns="http://www.w3.org/2000/svg"/>'), true],
  [btoa('RIFF....WEBP'), true],
])('of pictures only PNG and JPEG are read: %s', (bytes, empty) => {
  // Each address claims to be a PNG, which shows that the bytes decide and not the declared type.
  expect(nativeImage.createFromDataURL(`data:image/png;base64,${bytes}`).isEmpty()).toBe(empty);
});
