import { act, cleanup, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { CommunityEvent } from '#communities/events/communityEvent.ts';
import { ownEvents } from '#communities/events/ownEvents.ts';
import type { Store } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { type PlannedBroadcast, plannedBroadcasts } from '../../events/plannedBroadcasts.ts';
import type { HomeFeed } from '../../home/homeParts.ts';
import { TodayForYou } from './TodayForYou.tsx';

test('a whole day is told without an hour, and by its own date to those further west', () => {
  const times = { startsAt: '2099-07-02T21:00:00Z', scheduleTimezone: 'Europe/Istanbul', isAllDay: true };
  const { shell } = renderInShell(<TodayForYou feed={{ counts: {} } as HomeFeed} summary="" />);
  const own = shell.use(ownEvents);
  act(() => {
    own.set([{ ...times, id: 'fair', title: 'Fair', status: 'published' } as CommunityEvent]);
    (own.isKnown as Store<boolean>).set(true);
  });
  expect(screen.getByText(/^Next event/).textContent).toBe('Next event · Friday, Jul 3, 2099');
});

test('a broadcast is named once it is known that no event comes before it', () => {
  const { shell } = renderInShell(<TodayForYou feed={{ counts: {} } as HomeFeed} summary="" />);
  const broadcast = { id: 'show', title: 'Late show', status: 'published', startsAt: '2099-07-02T21:00:00Z' };
  act(() => shell.use(plannedBroadcasts).set([broadcast as PlannedBroadcast]));
  expect(screen.queryByText('Late show')).toBeNull();
  act(() => (shell.use(ownEvents).isKnown as Store<boolean>).set(true));
  screen.getByText('Late show');
});

test('no empty row stands for what can’t be read', () => {
  const { shell } = renderInShell(<TodayForYou feed={{ counts: {}, hasFailed: true } as HomeFeed} summary="" />);
  expect(screen.queryAllByRole('button')).toEqual([]);
  act(() => (shell.use(ownEvents).isKnown as Store<boolean>).set(true));
  expect(screen.getAllByRole('button')).toHaveLength(1);
  cleanup();
  const { shell: other } = renderInShell(<TodayForYou feed={{ counts: {} } as HomeFeed} summary="" />);
  expect(screen.getAllByRole('button', { hidden: true })).toHaveLength(4);
  act(() => (other.use(ownEvents).hasFailed as Store<boolean>).set(true));
  expect(screen.getAllByRole('button', { hidden: true })).toHaveLength(3);
});
