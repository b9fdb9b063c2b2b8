import { expect, test } from 'vitest';
import { decodeBase64, encodeBase64 } from './base64.ts';

test.each([
  ['whole as long as it keeps to the limit', 114, 114],
  ['not at all beyond it', 113, undefined],
])('what a database has broken into lines is read %s', (_, limit, length) => {
  const lines = encodeBase64(new Uint8Array(114)).match(/.{76}/g)!;
  expect(decodeBase64(lines.join('\n'), limit)?.length).toBe(length);
});
