import { expect, test } from 'vitest';
import { slugFromName } from './slugFromName.ts';

test.each([
  ['İstanbul Çay Bardağı', 'istanbul-cay-bardagi'],
  ['A', 'a-urun'],
  ['!?', 'urun'],
  [`${'a'.repeat(119)} b`, 'a'.repeat(119)],
])('finds an address for “%s”', (name, slug) => expect(slugFromName(name)).toBe(slug));
