import { expect, test } from 'vitest';
import { readDetail } from './supportRecords.ts';

test.each([
  ['Billing · high', 'Billing', 'high'],
  ['Account · Critical', 'Account', 'urgent'],
  ['Sound · room 2 · Medium', 'Sound · room 2', 'normal'],
  ['Account', 'Account', undefined],
])('%s', (detail, category, priority) => expect(readDetail(detail)).toEqual({ category, priority }));
