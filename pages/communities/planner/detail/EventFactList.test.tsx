import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { EventFactList } from './EventFactList.tsx';

test('where one date alone is elsewhere, people read where and when the others are', () => {
  const usual = { starts_at: '2099-01-04T10:00:00Z', location_data: { venueName: 'Town hall' } };
  const walk = {
    startsAt: '2099-01-03T10:00:00Z',
    scheduleTimezone: 'UTC',
    recurrenceRule: 'FREQ=WEEKLY',
    locationType: 'physical',
    locationData: { venueName: 'Old mill' },
    metadata: { usual },
  } as unknown as CommunityEvent;
  renderInShell(<EventFactList event={walk} />);
  screen.getByText('Old mill');
  expect(screen.getByText(/Town hall/).textContent).toBe('Then Jan 11, Jan 18 · Town hall');
});

test('whoever comes to several whole days reads until when they go', () => {
  const days = { isAllDay: true, startsAt: '2099-07-02T21:00:00Z', scheduleTimezone: 'Europe/Istanbul', metadata: {} };
  const tournament = { ...days, locationData: {}, endsAt: '2099-07-05T21:00:00Z' } as unknown as CommunityEvent;
  renderInShell(
    <>
      <EventFactList event={tournament} />
      <EventFactList event={{ ...tournament, endsAt: '2099-07-03T21:00:00Z' }} />
    </>,
  );
  expect(screen.getByText(/until/).textContent).toBe('until Jul 5');
});
