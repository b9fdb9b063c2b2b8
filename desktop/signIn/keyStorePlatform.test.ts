import { expect, test } from 'vitest';
import { resolveKeyStorePlatform } from './keyStorePlatform.ts';

test('only a developer can vouch for the key store of another system', () => {
  expect(resolveKeyStorePlatform(false, { ZUVAN_KEY_STORE: 'other' })).toBe('other');
  expect(resolveKeyStorePlatform(false, {})).toBe(process.platform);
  expect(resolveKeyStorePlatform(true, { ZUVAN_KEY_STORE: 'other' })).toBe(process.platform);
});
