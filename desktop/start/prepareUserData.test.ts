import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { dialog } from 'electron';
import { afterEach, expect, test, vi } from 'vitest';
import { prepareUserData } from './prepareUserData.ts';

const place = mkdtempSync(join(tmpdir(), 'place-'));
afterEach(() => {
  vi.restoreAllMocks();
  rmSync(place, { recursive: true });
});

test('a folder that can’t be made is named before the application ends', () => {
  writeFileSync(join(place, 'file'), '');
  const folder = join(place, 'file', 'data');
  vi.spyOn(console, 'error').mockReturnValue();
  const say = vi.spyOn(dialog, 'showErrorBox').mockReturnValue();
  vi.spyOn(process, 'exit').mockImplementation(code => {
    throw new Error(`ended with ${code}`);
  });
  expect(() => prepareUserData(folder)).toThrow('ended with 1');
  expect(say).toHaveBeenCalledExactlyOnceWith('Corvela', expect.stringContaining(folder));
});
