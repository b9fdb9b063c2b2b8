import { expect, test } from 'vitest';
import { buildInviteLink, readInviteCode } from './inviteLink.ts';

test.each([
  [' aB3_-xyz ', 'aB3_-xyz'],
  [buildInviteLink('aB3_-xyz'), 'aB3_-xyz'],
  ['https://corvela.example/invite/aB3_-xyz?from=mail', 'aB3_-xyz'],
  ['corvela.example/invite/aB3_-xyz', 'aB3_-xyz'],
  ['https://elsewhere.example/invite/aB3_-xyz', null],
  ['Come to our choir: <corvela.example/invite/aB3_-xyz>!', 'aB3_-xyz'],
  ['Join Dark Sky on Corvela:\nzuvan://invite/aB3_-xyz.', 'aB3_-xyz'],
  ['zuvan://friends', null],
  ['short', null],
  ['an invitation', null],
])('%s', (text, code) => expect(readInviteCode(text)).toBe(code));
