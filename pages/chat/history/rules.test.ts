import { describe, expect, test } from 'vitest';
import { applyChannelUnreadState } from '#communities/joined/unreadRules.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import {
  compareChannelMessages,
  findLastToEdit,
  isSameChannelMessage,
  mergeIncomingChannelMessage,
} from './messageRules.ts';
import { toggleOwnReaction, updateReaction } from './reactionRules.ts';
import { sampleMessage } from './sampleMessage.ts';
import { classifySendFailure, sendFailureRecoveryActions } from './sendFailure.ts';

const reaction = (emoji: string, count: number, reactedByCurrentUser = false) => ({
  emoji,
  count,
  reactedByCurrentUser,
});

describe('reactions', () => {
  test.each([
    [[reaction('👍', 2, true)], '👍', [reaction('👍', 1)]],
    [[reaction('👍', 2, true)], '❤', [reaction('👍', 1), reaction('❤', 1, true)]],
    [[reaction('👍', 1, true)], '👍', []],
    [[reaction('👍', 1, true), reaction('❤', 3)], '❤', [reaction('❤', 4, true)]],
  ])('%j and then %s', (before, emoji, after) => expect(toggleOwnReaction(before, emoji)).toEqual(after));

  test('the person’s own ninth emoji stays, somebody else’s goes', () => {
    const eight = [...'abcdefgh'].map(emoji => reaction(emoji, 5));
    expect(updateReaction(eight, reaction('z', 1, true))).toHaveLength(9);
    expect(updateReaction(eight, reaction('z', 1))).toEqual(eight);
    expect(updateReaction(eight, reaction('a', 0))).toHaveLength(7);
  });
});

test('whoever wants to change what they said last never gets something older', () => {
  const [first, second] = [sampleMessage(1, { authorId: 'ada' }), sampleMessage(2, { authorId: 'ada' })];
  const others = sampleMessage(3, { authorId: 'ben' });
  expect(findLastToEdit([first, second, others], 'ada')).toBe(second);
  expect(findLastToEdit([first, { ...second, localStatus: 'sending' }, others], 'ada')).toBeUndefined();
  expect(findLastToEdit([first, { ...second, deletedAt: '2026-01-01T00:00:00Z' }], 'ada')).toBe(first);
});

describe('two copies of one message', () => {
  const sent = sampleMessage(1, { clientMessageId: 'c1', sequence: 7 });

  test('are told by their id or by their sender’s reference', () => {
    expect(isSameChannelMessage(sent, { ...sent, id: 'other' })).toBe(true);
    expect(isSameChannelMessage(sent, { ...sent, id: 'other', authorId: 'grace' })).toBe(false);
    expect(isSameChannelMessage(sent, { ...sent, channelId: 'other' })).toBe(false);
  });

  test('keep what only one of them knows', () => {
    const { reactions: _, ...answer } = sampleMessage(1, { clientMessageId: 'c1', sequence: null, localOrder: 3 });
    const merged = mergeIncomingChannelMessage({ ...sent, reactions: [reaction('👍', 1)] }, answer);
    expect(merged).toMatchObject({ sequence: 7, localOrder: 3, reactions: [reaction('👍', 1)] });
  });

  test('a later edit stays, a deletion is final', () => {
    const edited = { ...sent, body: 'new', editedAt: '2026-01-01T10:05:00Z' };
    const older = { ...sent, id: 'm2', body: 'old', editedAt: '2026-01-01T10:00:00Z' };
    expect(mergeIncomingChannelMessage(edited, older)).toMatchObject({ id: 'm2', body: 'new' });
    expect(mergeIncomingChannelMessage(older, edited)).toMatchObject({ body: 'new' });
    const deleted = { ...sent, deletedAt: '2026-01-01T10:01:00Z' };
    for (const [stored, incoming] of [
      [edited, deleted],
      [deleted, edited],
    ] as const) {
      expect(mergeIncomingChannelMessage(stored, incoming)).toMatchObject({
        body: '',
        deletedAt: deleted.deletedAt,
        reactions: [],
      });
    }
  });
});

test('messages keep one order whatever their clocks say and however they arrive', () => {
  const ordered = [
    sampleMessage(1, { sequence: null, createdAt: '2026-01-01T09:00:00Z' }),
    sampleMessage(2, { sequence: 1, createdAt: '2026-01-01T10:05:00Z' }),
    sampleMessage(3, { sequence: 2, createdAt: '2026-01-01T10:00:00Z', localOrder: 1 }),
    sampleMessage(4, { sequence: 3, createdAt: '2026-01-01T10:01:00Z' }),
    sampleMessage(5, { sequence: null, localOrder: 2, createdAt: '2026-01-01T08:00:00Z', localStatus: 'failed' }),
    sampleMessage(6, { sequence: null, localOrder: 3, createdAt: '2026-01-01T07:00:00Z', localStatus: 'sending' }),
  ];
  for (let turn = 0; turn < ordered.length; turn += 1) {
    const mixed = [...ordered.slice(turn), ...ordered.slice(0, turn).reverse()];
    expect(mixed.sort(compareChannelMessages)).toEqual(ordered);
  }
});

test('unread marks change one channel and nothing else', () => {
  const quiet = sampleCommunity({ id: 'quiet' });
  const before = [sampleCommunity(), quiet];
  const channel = { communityId: 'sky', channelId: 'stars' };
  const twice = [1, 2].reduce(
    list => [...applyChannelUnreadState(list, { ...channel, mentionCount: 2 }, true)],
    before,
  );
  expect(twice[0]?.categories[0]?.channels).toEqual([
    sampleChannel('welcome'),
    { ...sampleChannel('stars'), unread: true, mentions: 4 },
  ]);
  expect(twice[1]).toBe(quiet);
  expect(applyChannelUnreadState(before, channel, false)).toBe(before);
  expect(applyChannelUnreadState(before, { ...channel, channelId: 'gone' }, true)).toBe(before);
});

test.each([
  ['sendMessage', '', 'Failed to fetch', false, 'offline'],
  ['sendMessage', '', 'Failed to fetch', true, 'backend_unreachable'],
  ['sendMessage', 'RATE_LIMITED', 'permission denied', true, 'rate_limited'],
  ['sendMessage', 'QUEUE_FULL', '', true, 'queue_full'],
  ['sendMessage', 'MESSAGE_SEND_FORBIDDEN', '', true, 'permission_lost'],
  ['editMessage', '', 'This message was deleted', true, 'message_deleted'],
  ['uploadAttachment', 'X', 'odd', true, 'attachment_failed'],
  ['sendMessage', 'X', 'odd', true, 'unknown'],
] as const)(
  '%s failing with "%s" and "%s", online %s: %s',
  (actionType, errorCode, errorMessage, browserOnline, reason) => {
    expect(classifySendFailure({ actionType, errorCode, errorMessage, browserOnline })).toBe(reason);
  },
);

test('what to do about an unknown failure depends on the action', () => {
  expect(sendFailureRecoveryActions('unknown', 'sendMessage')).toEqual(['retry', 'copy_text', 'remove']);
  expect(sendFailureRecoveryActions('unknown', 'addReaction')).toEqual(['retry', 'remove']);
});
