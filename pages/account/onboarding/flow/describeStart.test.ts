import { expect, test } from 'vitest';
import { describeStart } from './describeStart.ts';

const joining = { startChoice: 'joinInvite', inviteCode: 'zuvan://invite/board-games' };

test.each([
  ['a code', 'board-games', joining],
  ['a long message', `${'Come and play! '.repeat(20)}zuvan://invite/board-games.`, joining],
  ['a meeting', `zuvan://meeting/town/room/weekly?invite=${'a1'.repeat(32)}`, { startChoice: 'mentionFeed' }],
])('%s is noted as what it leads to', (_, inviteCode, noted) =>
  expect(describeStart({ startChoice: 'joinInvite', inviteCode })).toEqual(noted),
);
