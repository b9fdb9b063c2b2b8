import { expect, test } from 'vitest';
import { sampleMember } from './sampleCommunity.ts';
import { searchMembers } from './searchMembers.ts';

test.each([
  ['İpek', 'ipek'],
  ['Işıl', 'ışıl'],
  ['Łukasz', 'lukasz'],
  ['Zoë', 'ZOE'],
  ['José', 'Jose\u0301'],
  ['Ёлка', 'елка'],
  ['山田', '山田'],
  ['محمد', 'محمد'],
])('finds %s with "%s"', (displayName, search) => {
  const member = { ...sampleMember('somebody'), displayName };
  expect(searchMembers([sampleMember('ada'), member], [], search)).toEqual([member]);
});
