import { expect, test } from 'vitest';
import { createPersonalFiles } from './personalFiles.ts';

/** As strict as the browser's: it keeps answers from the web alone, and those of an installed page's folder are none. */
function createCaches() {
  const kept = new Map<string, Response>();
  const read = (address: string) => new URL(address, 'file:///application/index.html').href;
  const cache = {
    async put(address: string, answer: Response) {
      if (!read(address).startsWith('http')) throw new TypeError("Request scheme 'file' is unsupported");
      kept.set(read(address), answer);
    },
    match: async (address: string) => kept.get(read(address))?.clone(),
    delete: async (address: string) => kept.delete(read(address)),
  };
  return { open: async () => cache } as unknown as CacheStorage;
}

test('the installed application keeps the files that nobody has got yet', async () => {
  const files = createPersonalFiles('ada', createCaches());
  expect(await files.write('one', new File(['a picture'], 'one.png'))).toBe(true);
  expect(await (await files.read('one'))?.text()).toBe('a picture');
  await files.remove('one');
  expect(await files.read('one')).toBeUndefined();
});
