import { expect, test } from 'vitest';
import { formatCacheBytes, formatStorageBytes } from './formatStorageBytes.ts';

test.each([
  [Number.NaN, '0 B'],
  [0, '0 B'],
  [1023, '1023 B'],
  [1536, '1.5 KB'],
  [1_048_576, '1.0 MB'],
  [5 * 1024 ** 4, '5120.0 GB'],
])('%d bytes read %s', (bytes, text) => {
  expect(formatStorageBytes(bytes, 'en')).toBe(text);
});

test.each([
  [null, 'Not available'],
  [0, '0 B'],
  [1536, '1.50 KB'],
  [12 * 1024 ** 2, '12.0 MB'],
])('%s bytes that the window keeps read %s', (bytes, text) => {
  expect(formatCacheBytes(bytes, 'en')).toBe(text);
});
