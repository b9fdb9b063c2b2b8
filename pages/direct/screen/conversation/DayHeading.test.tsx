import { screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { DayHeading } from './DayHeading.tsx';

afterEach(() => {
  vi.unstubAllEnvs();
  vi.useRealTimers();
});

test.each([
  ['spring', '2026-03-30T00:30:00+02:00', '2026-03-29T12:00:00+02:00', '2026-03-28T12:00:00+01:00'],
  ['autumn', '2026-10-25T23:30:00+01:00', '2026-10-24T12:00:00+02:00', '2026-10-23T12:00:00+02:00'],
])('when the clocks change in %s, yesterday is the day before', (_, now, yesterday, before) => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  vi.setSystemTime(now);
  renderInShell([yesterday, before].map(time => <DayHeading key={time} time={time} />));
  const named = screen.getAllByRole('heading').map(({ textContent }) => textContent === 'Yesterday');
  expect(named).toEqual([true, false]);
});
