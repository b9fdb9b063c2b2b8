import { expect, test } from 'vitest';
import { collectUnsignedAttachmentPaths, isSafeStoragePath, signStoragePaths } from './attachmentSigning.ts';
import { createSignedUrlCache } from './signedUrlCache.ts';

test.each([
  [3_600, 59 * 60],
  [600, 570],
])('an address for %s seconds is used for %s', (lifetime, used) => {
  let now = 0;
  const cache = createSignedUrlCache(() => now);
  cache.set('cat.png', 'https://files.test/cat.png', lifetime);
  now = used * 1_000 - 1;
  expect(cache.get('cat.png')).toBeDefined();
  now += 1;
  expect(cache.get('cat.png')).toBeUndefined();
});

test('what a batch misses is signed one by one, forty paths at most', async () => {
  const single: string[] = [];
  const signer = {
    createSignedUrls: async (paths: string[]) => paths.slice(3).map(path => ({ path, signedUrl: path, error: null })),
    createSignedUrl: async (path: string) => {
      single.push(path);
      if (path === 'file0') throw new Error('gone');
      return { signedUrl: path };
    },
  };
  const files = Array.from({ length: 45 }, (_, index) => ({ storagePath: `file${index}` }));
  const paths = files.map(file => file.storagePath);
  const urls = await signStoragePaths(signer, paths);
  expect([urls.size, single]).toEqual([39, ['file0', 'file1', 'file2']]);
  expect(collectUnsignedAttachmentPaths([{ ...files[0]!, originalUrl: 'known' }, ...files.slice(1)])).toHaveLength(40);
  expect((await signStoragePaths(signer, paths, { signal: AbortSignal.abort() })).size).toBe(0);
});

test.each(['', ' /a', 'a/../b', 'a\\b', 'a://b', 'a\0b', 'a'.repeat(1_025), 7])('%s is no path to sign', path => {
  expect(isSafeStoragePath(path)).toBe(false);
});
