import { expect, test } from 'vitest';
import { fitIcon } from './fitIcon.ts';

const small = new File(['small'], 'cut.webp', { type: 'image/webp' });
const pictureOf = (bytes: number, type = 'image/jpeg') => new File([new Uint8Array(bytes)], 'table', { type });

test.each([
  ['a photo is made smaller', pictureOf(4_000_000), small, 'cut.webp'],
  ['a picture that fits stays as it is', pictureOf(9_000), small, 'table'],
  ['a file without a picture is left to be refused', pictureOf(4_000_000), undefined, 'table'],
  ['so is one that no icon can be made of', pictureOf(4_000_000, 'image/gif'), small, 'table'],
])('%s', async (_, file, cut, name) => expect((await fitIcon(file, async () => cut)).name).toBe(name));
