import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { toastTokens } from './writeToastDocument.ts';

test('cards wear the colours of the pages', () => {
  const pageTokens = readFileSync('pages/ui/tokens/tokens.css', 'utf8');
  const colors = [...toastTokens.matchAll(/(--[\w-]+): light-dark\((.+), (.+)\);/g)];
  expect(colors).toHaveLength(toastTokens.split(';').length - 1);
  for (const [, name, light, dark] of colors) {
    const [first, second] = pageTokens.matchAll(new RegExp(`${name}: (.+?);`, 'g'));
    expect([name, first?.[1], second?.[1]]).toEqual([name, light, dark]);
  }
});
