import { expect, test } from 'vitest';
import { maskEmailAddress } from './maskEmailAddress.ts';

test.each([
  [' elif@corvela.test ', 'e***@corvela.test'],
  ['@corvela.test', '****@corvela.test'],
  ['elif', '—'],
  ['elif@', '—'],
  [undefined, '—'],
])('%s shows as %s', (address, masked) => {
  expect(maskEmailAddress(address)).toBe(masked);
});
