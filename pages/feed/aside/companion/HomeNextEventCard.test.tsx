import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { CommunityEvent } from '#communities/events/communityEvent.ts';
import { eventCovers } from '#communities/events/eventCovers.ts';
import { ownEvents } from '#communities/events/ownEvents.ts';
import { SharedEventCard } from '#communities/events/SharedEventCard.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { HomeNextEventCard } from './HomeNextEventCard.tsx';

const inHours = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString();
const event = { id: 'walk', title: 'Walk', status: 'published', communityId: 'sky' } as CommunityEvent;

const Reminder = () => 'Remind me';

test('an event that has begun isn’t called the next one', () => {
  const { shell } = renderInShell(<HomeNextEventCard />);
  const plan = (startsAt: string) =>
    act(() => shell.use(ownEvents).set([{ ...event, Reminder, startsAt, endsAt: inHours(2) } as CommunityEvent]));
  plan(inHours(1));
  screen.getByRole('region', { name: 'Upcoming events' });
  screen.getByText('Remind me');
  plan(inHours(-1));
  screen.getByRole('region', { name: 'Happening now' });
  expect(screen.queryByText('Remind me')).toBeNull();
  expect(screen.queryByText('Next event')).toBeNull();
});

test('a whole day is told without an hour, and by its own date to those further west', () => {
  const times = { startsAt: '2099-07-02T21:00:00Z', scheduleTimezone: 'Europe/Istanbul', isAllDay: true };
  const fair = { ...event, ...times, attendeeCount: 1, locationData: {} };
  const { shell } = renderInShell(
    <>
      <HomeNextEventCard />
      <SharedEventCard event={{ ...event, startsAt: fair.startsAt, attendeeCount: 1 }} variant="message" />
    </>,
  );
  act(() => shell.use(ownEvents).set([fair]));
  screen.getByText('Friday');
  screen.getByText('Friday · 1 going');
  expect([...document.querySelectorAll('time')].map(leaf => leaf.textContent)).toEqual(['JUL3', 'JUL3']);
});

test('an event begins and ends on the card though nothing else happens', () => {
  vi.useFakeTimers();
  const { shell } = renderInShell(<HomeNextEventCard />);
  act(() => shell.use(ownEvents).set([{ ...event, startsAt: inHours(1), endsAt: inHours(2) }]));
  const passHour = () => act(() => vi.advanceTimersByTime(3_600_001));
  passHour();
  screen.getByRole('region', { name: 'Happening now' });
  passHour();
  expect(screen.queryByRole('region')).toBeNull();
  vi.useRealTimers();
});

test('whoever comes back after hours still sees the picture of the event', async () => {
  const asking = vi.spyOn(eventCovers, 'addressesOf');
  asking.mockResolvedValue(new Map([['ada/walk.jpg', 'https://a.org/fresh']]));
  const { shell, container } = renderInShell(<HomeNextEventCard />);
  const picture = { storedCover: 'ada/walk.jpg', coverImage: 'https://a.org/ended' };
  act(() => shell.use(ownEvents).set([{ ...event, ...picture, startsAt: inHours(1), endsAt: inHours(2) }]));
  await expect.poll(() => container.querySelector('img')?.src).toBe('https://a.org/fresh');
  asking.mockRestore();
});
