import { expect, test } from 'vitest';
import { buildInviteLink, readInviteCode } from './inviteLink.ts';

test.each([
  [' aB3_-xyz ', 'aB3_-xyz'],
  [buildInviteLink('aB3_-xyz'), 'aB3_-xyz'],
  ['https://corvela.example/invite/aB3_-xyz?from=mail', 'aB3_-xyz'],
  ['corvela.example/invite/aB3_-xyz', 'aB3_-xyz'],
  ['https://elsewhere.example/invite/aB3_-xyz', null],
  ['zuvan://friends', null],
  ['short', null],
  ['two words', null],
])('%s', (text, code) => expect(readInviteCode(text)).toBe(code));
