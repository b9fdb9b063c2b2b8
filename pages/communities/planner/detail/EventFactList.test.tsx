import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { EventFactList } from './EventFactList.tsx';

test('where one date alone is elsewhere, people read where and when the others are', () => {
  const usual = { starts_at: '2099-01-04T10:00:00Z', location_data: { venueName: 'Town hall' } };
  const walk = {
    ...{ startsAt: '2099-01-03T10:00:00Z', scheduleTimezone: 'UTC', recurrenceRule: 'FREQ=WEEKLY' },
    ...{ locationType: 'physical', locationData: { venueName: 'Old mill' }, metadata: { usual } },
  } as unknown as CommunityEvent;
  renderInShell(<EventFactList event={walk} />);
  screen.getByText('Old mill');
  expect(screen.getByText(/Town hall/).textContent).toBe('Then Jan 11, Jan 18 · Town hall');
});
