import { fireEvent, screen, within } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { EventFactList } from '../detail/EventFactList.tsx';
import { EventCalendar } from './EventCalendar.tsx';

const hike = {
  id: 'hike',
  title: 'Hike',
  startsAt: '2027-01-02T09:00:00Z',
  scheduleTimezone: 'UTC',
  capacity: null,
  recurrenceRule: 'FREQ=WEEKLY;INTERVAL=2',
  locationData: {},
  locationType: 'none',
  metadata: {},
} as unknown as CommunityEvent;
afterEach(() => void vi.useRealTimers());

test('the calendar shows when an event comes again, and each of these days leads to the one that stands ahead, and says so', () => {
  vi.useFakeTimers({ now: new Date('2026-12-28T12:00:00Z') });
  const onChoose = vi.fn();
  const page = { density: 'month', anchor: new Date(2027, 0, 15) } as const;
  renderInShell(
    <>
      <EventCalendar events={[hike]} chosenId={undefined} onChoose={onChoose} page={page} onTurn={vi.fn()} />
      <EventFactList event={hike} />
    </>,
  );
  const days = screen.getAllByRole('listitem').filter(day => within(day).queryByRole('button', { name: 'Hike' }));
  expect(days.map(day => day.querySelector('header')?.textContent)).toEqual(['2', '16', '30']);
  fireEvent.click(within(days[2]!).getByRole('button'));
  expect(onChoose).toHaveBeenCalledWith('hike', '2027-01-30T09:00:00.000Z');
  screen.getByText('Then Jan 16, Jan 30');
});

test('a whole day has the same date for those who live further west', () => {
  const fair = { ...hike, startsAt: '2027-01-02T21:00:00Z', scheduleTimezone: 'Europe/Istanbul', isAllDay: true };
  const page = { anchor: new Date(2027, 0, 15) };
  const calendar = { events: [fair], chosenId: undefined, onChoose: vi.fn(), onTurn: vi.fn() };
  renderInShell(
    <>
      <EventCalendar {...calendar} page={{ ...page, density: 'month' }} />
      <EventCalendar {...calendar} page={{ ...page, density: 'agenda' }} />
    </>,
  );
  const [inMonth] = screen.getAllByRole('button', { name: 'Hike' });
  expect(inMonth!.closest('li')!.querySelector('header')!.textContent).toBe('3');
  expect(document.querySelector('time')!.textContent).toBe('JAN3');
});

test('on a day with more events than fit, those of others give way to one to which the person goes', () => {
  const others = ['Fair', 'Race', 'Flea market'].map(title => ({ ...hike, id: title, title }));
  const own = { ...hike, startsAt: '2027-01-02T19:00:00Z', currentUserRsvp: 'going' } as const;
  const page = { density: 'week', anchor: new Date(2027, 0, 2) } as const;
  const calendar = { events: [...others, own], chosenId: undefined, onChoose: vi.fn(), onTurn: vi.fn() };
  renderInShell(<EventCalendar {...calendar} page={page} />);
  const titles = screen.getAllByRole('button', { name: /Fair|Race|market|Hike/ }).map(({ title }) => title);
  expect(titles).toEqual(['Fair', 'Race', 'Hike']);
});
