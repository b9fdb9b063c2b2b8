import { expect, test } from 'vitest';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { getVisibleRooms, type VoicePresence } from './visibleVoiceRooms.ts';

const voice = (id: string, isPrivate = false) => sampleChannel(id, { type: 'voice', isPrivate });
const ada = { identity: 'ada', name: 'Ada' };

test('people see who talks where they may look, and count themselves at once', () => {
  const channels = [voice('hall'), voice('attic', true), voice('cellar'), sampleChannel('text')];
  const community = sampleCommunity({ categories: [{ id: 'c', name: 'c', channels }] });
  const presence: VoicePresence = {
    occupancy: new Map([
      ['hall', { participantCount: 2, participantNames: ['Ben', 'Cem', 'gone'] }],
      ['attic', { participantCount: 1, participants: [ada] }],
      ['text', { participantCount: 5 }],
    ]),
    own: { channelId: 'cellar', participants: [ada] },
  };
  const listFor = (person: string) =>
    getVisibleRooms([community], person, presence).map(({ channelId, participants }) => [
      channelId,
      ...participants.map(({ name }) => name),
    ]);
  expect(listFor('linus')).toEqual([
    ['hall', 'Ben', 'Cem'],
    ['attic', 'Ada'],
    ['cellar', 'Ada'],
  ]);
  expect(listFor('stranger').map(([channel]) => channel)).not.toContain('attic');
});
