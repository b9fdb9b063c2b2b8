import {
  lstatSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { saveTextFile } from './saveTextFile.ts';

let folder: string;
let file: string;

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'export-'));
  file = join(folder, 'notes.txt');
});
afterEach(() => rmSync(folder, { recursive: true }));

test('creates a file and replaces it', async () => {
  await saveTextFile(file, 'a longer text');
  await saveTextFile(file, 'ü');
  expect(readFileSync(file, 'utf8')).toBe('ü');
  expect(readdirSync(folder)).toEqual(['notes.txt']);
});

/** As on a disk that is full after the first word. */
async function* breakingText() {
  yield 'half';
  throw new Error('ENOSPC');
}

test('leaves everything as it was when the disk is full', async () => {
  const content = () => breakingText() as unknown as string;
  await expect(saveTextFile(file, content())).rejects.toThrow('ENOSPC');
  expect(readdirSync(folder)).toEqual([]);
  writeFileSync(file, 'old');
  await expect(saveTextFile(file, content())).rejects.toThrow('ENOSPC');
  expect(readFileSync(file, 'utf8')).toBe('old');
  expect(readdirSync(folder)).toEqual(['notes.txt']);
});

test('replaces neither folders nor links', async () => {
  mkdirSync(file);
  const link = join(folder, 'link.txt');
  symlinkSync('elsewhere', link);
  for (const path of [file, link]) await expect(saveTextFile(path, 'new')).rejects.toThrow();
  expect(lstatSync(link).isSymbolicLink()).toBe(true);
});
