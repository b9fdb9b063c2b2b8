import { mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { readSelectedImage } from './readSelectedImage.ts';

test('reads pictures of up to 12 MiB', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'picked-'));
  const read = (name: string, content: string | Buffer) => {
    writeFileSync(join(folder, name), content);
    return readSelectedImage(join(folder, name));
  };
  const dataUrl = 'data:image/jpeg;base64,w7w=';
  expect(await read('a.JFIF', 'ü')).toEqual({ name: 'a.JFIF', type: 'image/jpeg', size: 2, dataUrl });
  const most = 12 * 1024 * 1024;
  expect(await read('most.png', Buffer.alloc(most))).toMatchObject({ size: most });
  expect(await read('more.png', Buffer.alloc(most + 1))).toBeNull();
  expect(await read('empty.png', '')).toBeNull();
  expect(await read('notes.txt', 'a')).toBeNull();
  symlinkSync(join(folder, 'most.png'), join(folder, 'link.png'));
  expect(await readSelectedImage(join(folder, 'link.png'))).toBeNull();
  rmSync(folder, { recursive: true });
});
