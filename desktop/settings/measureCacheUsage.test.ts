/*
 * Measures folders of known sizes and checks the totals, the depth limit, that the event loop
 * keeps turning meanwhile, and that an expired time limit cuts short the temporary folder alone.
 */
import { mkdirSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { app } from 'electron';
import { expect, test, vi } from 'vitest';
import { measureCacheUsage } from './measureCacheUsage.ts';

test('adds up files of eight levels while the host goes on, and for no longer than people wait', async () => {
  const [userData, temp] = ['own-', 'temp-'].map(name => mkdtempSync(join(tmpdir(), name))) as [string, string];
  app.setPath('userData', userData);
  app.setPath('temp', temp);
  const write = (path: string, size: number) => {
    mkdirSync(join(userData, path, '..'), { recursive: true });
    writeFileSync(join(userData, path), Buffer.alloc(size));
  };
  // The eighth folder down still counts and the ninth doesn't, so the total is 1 + 100 = 101. The
  // link is neither a file nor a folder to the scan, so the cache isn't counted twice.
  write('1/2/3/4/5/6/7/8/counts', 1);
  write('1/2/3/4/5/6/7/8/9/is-too-deep', 10);
  write('Cache/data', 100);
  symlinkSync(join(userData, 'Cache'), join(userData, 'link'));

  let turns = 0;
  // Runs once per turn of the event loop. A measurement that blocked the loop would leave it no
  // turns.
  const count = () => {
    turns += 1;
    next = setImmediate(count);
  };
  let next = setImmediate(count);
  expect(await measureCacheUsage()).toEqual({ userDataBytes: 101, cacheBytes: 100, logsBytes: 0, tempBytes: 0 });
  clearImmediate(next);
  expect(turns).toBeGreaterThan(5);

  writeFileSync(join(temp, 'of-another-program'), 'x');
  expect(await measureCacheUsage()).toMatchObject({ tempBytes: 1 });
  // Nobody waits until a full temporary folder is counted.
  const clock = vi.spyOn(AbortSignal, 'timeout').mockReturnValue(AbortSignal.abort());
  expect(await measureCacheUsage()).toMatchObject({ userDataBytes: 101, tempBytes: 0 });
  clock.mockRestore();
  rmSync(userData, { recursive: true });
  rmSync(temp, { recursive: true });
});
