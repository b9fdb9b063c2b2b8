/*
 * Pins down which pasted texts lead somewhere: bare codes, links and addresses with or without a
 * scheme, and sentences that contain one. Links to other hosts and plain words must give `null`,
 * and an invite wins over a community address in the same sentence.
 */
import { expect, test } from 'vitest';
import { findMeetingLink, getInviteLink, readWayIn } from './inviteLink.ts';
import { writeInvitation } from './writeInvitation.ts';

/**
 * Eight characters, the shortest that passes for a bare code. The mixed case shows that codes
 * aren't lowercased on the way, whereas `Night-Sky` is.
 */
const byCode = { type: 'invite', code: 'aB3_-xyz' };
const toNightSky = { type: 'publicAddress', communitySlug: 'night-sky' };

test.each([
  [' aB3_-xyz ', byCode],
  [getInviteLink('aB3_-xyz'), byCode],
  ['https://corvela.example/invite/aB3_-xyz?from=mail', byCode],
  ['corvela.example/invite/aB3_-xyz', byCode],
  ['https://elsewhere.example/invite/aB3_-xyz', null],
  ['Come to our choir: <corvela.example/invite/aB3_-xyz>!', byCode],
  ['Join Dark Sky on Corvela:\nzuvan://invite/aB3_-xyz.', byCode],
  [writeInvitation('Night Sky', 'aB3_-xyz', 'en'), byCode],
  ['We are at corvela.example/night-sky, come in with zuvan://invite/aB3_-xyz', byCode],
  ['corvela.example/night-sky', toNightSky],
  [' http://www.corvela.example/night-sky/ ', toNightSky],
  ['Corvela.example / Night-Sky', toNightSky],
  ['https://corvela.example/c/night-sky', toNightSky],
  ['We are at https://corvela.example/night-sky now!', toNightSky],
  ['https://elsewhere.example/night-sky', null],
  ['corvela.example', null],
  ['zuvan://friends', null],
  ['short', null],
  ['an invitation', null],
])('%s', (text, way) => expect(readWayIn(text)).toEqual(way));

test('an invitation to a meeting is found in a sentence, too', () => {
  const [communityId, roomId] = ['00000000-0000-4000-8000-000000000001', '00000000-0000-4000-8000-000000000002'];
  // The token has 64 characters. The full stop that follows the link in the sentence must not end
  // up in it.
  const link = `zuvan://meeting/${communityId}/room/${roomId}?invite=${'a1'.repeat(32)}`;
  const place = { type: 'meeting', communityId, roomId, inviteToken: 'a1'.repeat(32) };
  expect(findMeetingLink(`Come in: ${link}.`)).toEqual({ url: link, place });
});
