import fs, { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { syncBuiltinESMExports } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { writeFileAtomically } from './atomicFile.ts';

let folder: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'atomic-'));
});
afterEach(() => rmSync(folder, { recursive: true }));

test('replaces a file and leaves nothing else behind', () => {
  writeFileSync(join(folder, 'state'), 'a much longer text than the new one');
  writeFileAtomically(join(folder, 'state'), 'new');
  expect(readFileSync(join(folder, 'state'), 'utf8')).toBe('new');
  expect(readdirSync(folder)).toEqual(['state']);
});

test('a failed write leaves what was there and no other file', () => {
  mkdirSync(join(folder, 'state'));
  writeFileSync(join(folder, 'state/inside'), '');
  expect(() => writeFileAtomically(join(folder, 'state'), 'new')).toThrow();
  expect(readdirSync(folder)).toEqual(['state']);
});

test('a file that a virus scanner looks at is replaced a moment later', () => {
  const { renameSync } = fs;
  let refusals = 2;
  fs.renameSync = (from, to) => {
    if (refusals-- > 0) throw Object.assign(new Error('Operation not permitted'), { code: 'EPERM' });
    renameSync(from, to);
  };
  syncBuiltinESMExports();
  try {
    writeFileAtomically(join(folder, 'state'), 'new');
  } finally {
    fs.renameSync = renameSync;
    syncBuiltinESMExports();
  }
  expect(readFileSync(join(folder, 'state'), 'utf8')).toBe('new');
});
