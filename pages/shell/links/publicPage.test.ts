import { expect, test } from 'vitest';
import { publicPage } from './publicPage.ts';

test('the address of a public page names every language but Turkish', () => {
  expect(new URL(publicPage('/rewards', 'tr')).pathname).toBe('/rewards');
  expect(new URL(publicPage('/rewards', 'de')).pathname).toBe('/de/rewards');
});
