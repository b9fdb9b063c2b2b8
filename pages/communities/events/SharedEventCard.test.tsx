import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import type { CommunityEvent } from './communityEvent.ts';
import { ownEvents } from './ownEvents.ts';
import { SharedEventCard } from './SharedEventCard.tsx';

const party = {
  id: 'party',
  title: 'Perseids',
  status: 'published',
  attendeeCount: 3,
  locationType: 'physical',
  startsAt: new Date(Date.now() + 90 * 60_000).toISOString(),
};

test('one press says that the person comes; what failed can be said again', async () => {
  const onRsvp = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue('waitlisted');
  renderInShell(<SharedEventCard event={party} variant="message" onOpen={vi.fn()} onRsvp={onRsvp} />);
  const press = () => act(async () => void fireEvent.click(screen.getByRole('button', { name: "I'm going" })));
  await press();
  expect(screen.getByRole('alert').textContent).toBe("Couldn't save your RSVP");
  await press();
  expect(screen.getByText("You're on the waitlist")).toBeTruthy();
  expect(screen.queryByRole('button', { name: "I'm going" })).toBeNull();
});

test('whoever has gone on hears that nobody keeps a place for them', async () => {
  const answer = Promise.withResolvers<never>();
  const { unmount } = renderInShell(<SharedEventCard event={party} variant="feed" onRsvp={() => answer.promise} />);
  fireEvent.click(screen.getByRole('button', { name: "I'm going" }));
  unmount();
  render(<ToastRegion />);
  answer.reject(new Error('offline'));
  await screen.findAllByText("Couldn't save your RSVP");
});

test('whoever waited for a place reads on the same card that they have one', async () => {
  const onRsvp = vi.fn().mockResolvedValue('waitlisted');
  const { shell } = renderInShell(<SharedEventCard event={party} variant="message" onRsvp={onRsvp} />);
  await act(async () => void fireEvent.click(screen.getByRole('button', { name: "I'm going" })));
  const own = { ...party, locationData: {} } as unknown as CommunityEvent;
  act(() => shell.use(ownEvents).set([{ ...own, currentUserRsvp: 'waitlisted' }]));
  screen.getByText("You're on the waitlist");
  act(() => shell.use(ownEvents).set([{ ...own, currentUserRsvp: 'going' }]));
  expect(screen.queryByText("You're on the waitlist")).toBeNull();
});

test('whoever may come reads that they have said so, and can still say that they do', () => {
  renderInShell(<SharedEventCard event={{ ...party, currentUserRsvp: 'maybe' }} variant="message" onRsvp={vi.fn()} />);
  screen.getByText('Your RSVP: Maybe');
  screen.getByRole('button', { name: "I'm going" });
});

test.each([
  ['soon', {}, 'Starts in 1 h 30 min'],
  ['cancelled', { status: 'cancelled' }, 'Cancelled'],
  ['long over', { startsAt: '2020-01-01T10:00:00Z' }, 'Ended'],
])('in the feed an event that is %s says so', (_, changes, text) => {
  renderInShell(<SharedEventCard event={{ ...party, ...changes }} variant="feed" onOpen={vi.fn()} />);
  expect(screen.getByText(text)).toBeTruthy();
});

test('in the feed a whole day says so in place of its times', () => {
  const { shell } = renderInShell(<SharedEventCard event={party} variant="feed" />);
  const own = { ...party, locationData: {}, isAllDay: true, scheduleTimezone: 'UTC' } as unknown as CommunityEvent;
  act(() => shell.use(ownEvents).set([own]));
  expect(screen.getByText('Time').nextSibling?.textContent).toBe('All day');
});

test('nobody is asked to come to what is over', () => {
  const past = { ...party, startsAt: '2020-01-01T10:00:00Z' };
  renderInShell(<SharedEventCard event={past} variant="message" onRsvp={vi.fn()} />);
  screen.getByText('Ended');
  expect(screen.queryByRole('button', { name: "I'm going" })).toBeNull();
});
