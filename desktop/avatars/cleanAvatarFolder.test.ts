import { mkdtempSync, readdirSync, rmSync, truncateSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { cleanAvatarFolder } from './cleanAvatarFolder.ts';

test('keeps the newest 64 MiB of the last two weeks', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'avatars-'));
  const add = (name: string, days: number, mebibytes: number) => {
    const file = join(folder, name);
    writeFileSync(file, '');
    truncateSync(file, mebibytes * 2 ** 20);
    const time = Date.now() / 1000 - days * 24 * 60 * 60;
    utimesSync(file, time, time);
  };
  add('new', 1, 40);
  add('fits', 2, 24);
  add('too much', 3, 1);
  await cleanAvatarFolder(folder);
  expect(readdirSync(folder)).toEqual(['fits', 'new']);
  add('fits', 15, 1);
  await cleanAvatarFolder(folder);
  expect(readdirSync(folder)).toEqual(['new']);
  rmSync(folder, { recursive: true });
});
