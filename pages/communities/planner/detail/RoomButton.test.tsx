import { act, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { communityStore } from '../../joined/communityStore.ts';
import { sampleChannel, sampleCommunity } from '../../rules/sampleCommunity.ts';
import { RoomButton } from './RoomButton.tsx';

const minute = 60_000;
const table = sampleChannel('table', { type: 'voice' });
const categories = [{ id: 'talk', name: 'Talk', position: 0, channels: [table] }];
const isOffered = () => screen.queryByRole('button', { name: 'Go to the voice room' }) !== null;

function show(startsInMinutes: number, userId = 'linus', locationType = 'voice_room', community = {}) {
  const event = {
    id: 'games',
    communityId: 'sky',
    status: 'published',
    locationType,
    locationData: { channelId: 'table' },
    startsAt: new Date(Date.now() + startsInMinutes * minute).toISOString(),
  } as unknown as CommunityEvent;
  const { shell } = renderInShell(<RoomButton event={event} />, [], userId);
  act(() => shell.use(communityStore).addCommunity(sampleCommunity({ categories, ...community })));
}
afterEach(() => void vi.useRealTimers());

test('the way into the room of an event opens shortly before it, also for whoever waits there', () => {
  vi.useFakeTimers();
  show(16);
  expect(isOffered()).toBe(false);
  act(() => void vi.advanceTimersByTime(minute));
  expect(isOffered()).toBe(true);
});

test.each([
  ['while it goes on', -60, 'linus', true],
  ['once it is over', -121, 'linus', false],
  ['to whoever may not enter', 0, 'a visitor', false],
])('the room is offered %s', (_, startsInMinutes, userId, expected) => {
  show(startsInMinutes, userId);
  expect(isOffered()).toBe(expected);
});

test('whoever is timed out reads why they can’t come', () => {
  const ownTimeout = { until: new Date(Date.now() + 60 * minute).toISOString(), reason: 'Shouting' };
  show(20, 'linus', 'voice_room', { ownTimeout });
  screen.getByText(/timed out/);
  expect(isOffered()).toBe(false);
});

test('an event with pictures leads into its meeting room', () => {
  show(0, 'linus', 'video_room');
  screen.getByRole('button', { name: 'Go to the meeting room' });
});
