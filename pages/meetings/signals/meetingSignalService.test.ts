import { expect, test } from 'vitest';
import { readHands, readReaction } from './meetingSignalService.ts';

test.each([
  { id: 'event', user_id: 'ben', kind: 'heart' },
  { eventId: 'event', senderIdentity: 'ben', kind: 'heart' },
])('reads a reaction from %j', reply => {
  expect(readReaction(reply)).toEqual({ id: 'event', identity: 'ben', kind: 'heart' });
});

test('whoever raised their hand first comes first, whatever order an answer has', () => {
  const hand = (participantId: string, handSequence: number) => ({ participantId, handSequence }) as never;
  const hands = readHands({ entries: [hand('cem', 3), hand('ada', 1), hand('ben', 2)] });
  expect(hands?.map(({ participantId }) => participantId)).toEqual(['ada', 'ben', 'cem']);
});
