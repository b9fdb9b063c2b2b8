import { expect, test } from 'vitest';
import { isSafeSelectedFilePath } from './selectedFilePath.ts';

test.each([
  ['/home/ada/notes.txt', 'linux', true],
  ['notes.txt', 'linux', false],
  ['/home/ada/a\nb', 'linux', false],
  ['C:\\Users\\ada\\notes.txt', 'win32', true],
  ['\\\\server\\share\\notes.txt', 'win32', true],
  ['\\\\.\\PhysicalDrive0', 'win32', false],
  ['\\\\?\\C:\\notes.txt', 'win32', false],
  ['C:\\notes.txt:hidden', 'win32', false],
  ['C:\\nul.txt', 'win32', false],
  ['\\notes.txt', 'win32', false],
  ['C:notes.txt', 'win32', false],
])('%s on %s: %s', (path, platform, safe) => {
  expect(isSafeSelectedFilePath(path, platform)).toBe(safe);
});
