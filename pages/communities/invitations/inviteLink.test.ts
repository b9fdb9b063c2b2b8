import { expect, test } from 'vitest';
import { buildInviteLink, readCommunityAddress, readInviteCode } from './inviteLink.ts';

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

test.each([
  ['corvela.example/night-sky', 'night-sky'],
  ['We are at https://corvela.example/night-sky now!', 'night-sky'],
  [buildInviteLink('aB3_-xyz'), undefined],
  ['https://elsewhere.example/night-sky', undefined],
])('the community at %s', (text, slug) => expect(readCommunityAddress(text)?.communitySlug).toBe(slug));
