import { act, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { failure } from '#core/values/serviceResult.ts';
import { followedUsers } from '#people/relations/followedUsers.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { formatLiveElapsed } from './formatLiveElapsed.ts';
import { LiveNowBand } from './LiveNowBand.tsx';
import { type LiveShareSession, type LiveShares, liveShares } from './liveShares.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const share = (broadcasterUserId: string, changes: Partial<LiveShareSession> = {}): LiveShareSession => ({
  id: `by ${broadcasterUserId}`,
  status: 'live',
  broadcasterUserId,
  broadcasterName: broadcasterUserId,
  title: 'Night sky',
  category: 'game',
  startedAt: new Date().toISOString(),
  ...changes,
});

test('people see who of those they know is live, and no news make the list flicker', async () => {
  const list = vi.fn<LiveShares['listVisibleLiveShares']>();
  list.mockResolvedValue({ ok: true, data: [share('ada'), share('stranger'), share('ben', { status: 'ended' })] });
  let tell = () => {};
  const source: LiveShares = {
    listVisibleLiveShares: list,
    subscribeToVisibleLiveShares: onChange => {
      tell = onChange;
      return () => {};
    },
    readLivePreviews: async () => new Map(),
  };
  const followed = { ...createStore<readonly string[]>(['ada', 'ben']), setFollowed: vi.fn(), start: () => () => {} };
  const provides = [provide(liveShares, source), provide(followedUsers, followed)];
  const { shell } = renderInShell(<LiveNowBand />, [{ name: 'streams', provides }]);
  await act(() => vi.advanceTimersByTimeAsync(0));
  const cards = () => screen.queryAllByRole('button').map(card => card.getAttribute('aria-label'));
  expect(cards()).toEqual(['Open ada live: Night sky']);

  list.mockResolvedValue(failure('NETWORK'));
  for (let sign = 0; sign < 9; sign += 1) tell();
  await act(() => vi.advanceTimersByTimeAsync(3_000));
  expect([cards().length, list.mock.calls.length]).toEqual([1, 2]);
  list.mockResolvedValue({ ok: true, data: [] });
  await act(() => vi.advanceTimersByTimeAsync(33_000));
  expect(cards()).toEqual([]);
  await act(() => shell.stop());
});

test('whoever is followed while they are live appears soon', async () => {
  const store = createStore<readonly string[]>([]);
  const source: LiveShares = {
    listVisibleLiveShares: async () => ({ ok: true, data: store.getSnapshot().map(id => share(id)) }),
    subscribeToVisibleLiveShares: () => () => {},
    readLivePreviews: async () => new Map(),
  };
  const followed = { ...store, setFollowed: vi.fn(), start: () => () => {} };
  const provides = [provide(liveShares, source), provide(followedUsers, followed)];
  const { shell } = renderInShell(<LiveNowBand />, [{ name: 'streams', provides }]);
  await act(() => vi.advanceTimersByTimeAsync(0));
  act(() => store.set(['ada']));
  await act(() => vi.advanceTimersByTimeAsync(3_000));
  screen.getByRole('button', { name: 'Open ada live: Night sky' });
  await act(() => shell.stop());
});

const isHome = createStore(true);
const Window = () => useStoreValue(isHome) && <LiveNowBand />;

test('who comes back to home finds at once who was live before, and then who still is', async () => {
  const list = vi.fn<LiveShares['listVisibleLiveShares']>();
  list.mockResolvedValueOnce({ ok: true, data: [share('ada')] }).mockReturnValue(new Promise(() => {}));
  const source: LiveShares = {
    listVisibleLiveShares: list,
    subscribeToVisibleLiveShares: () => () => {},
    readLivePreviews: async () => new Map(),
  };
  const followed = { ...createStore<readonly string[]>(['ada']), setFollowed: vi.fn(), start: () => () => {} };
  const provides = [provide(liveShares, source), provide(followedUsers, followed)];
  const { shell } = renderInShell(<Window />, [{ name: 'streams', provides }]);
  await act(() => vi.advanceTimersByTimeAsync(0));
  act(() => isHome.set(false));
  await act(() => vi.advanceTimersByTimeAsync(60_000));
  expect([screen.queryByRole('button'), list.mock.calls.length]).toEqual([null, 1]);
  act(() => isHome.set(true));
  screen.getByRole('button', { name: 'Open ada live: Night sky' });
  expect(list).toHaveBeenCalledOnce();
  await act(() => vi.advanceTimersByTimeAsync(500));
  expect(list).toHaveBeenCalledTimes(2);
  await act(() => shell.stop());
});

test.each([
  ['2030-01-01T10:00:00Z', '1:02:05'],
  ['2030-01-01T11:01:00Z', '1:05'],
  ['2030-01-01T12:00:00Z', '0:00'],
  ['yesterday', null],
])('who began at %s has been live for %s', (startedAt, text) => {
  expect(formatLiveElapsed(startedAt, Date.parse('2030-01-01T11:02:05Z'))).toBe(text);
});

test('who waits ten seconds for the first streams can ask again, and a late answer still counts', async () => {
  const answer = Promise.withResolvers<Awaited<ReturnType<LiveShares['listVisibleLiveShares']>>>();
  const source: LiveShares = {
    listVisibleLiveShares: () => answer.promise,
    subscribeToVisibleLiveShares: () => () => {},
    readLivePreviews: async () => new Map(),
  };
  const followed = { ...createStore<readonly string[]>(['ada']), setFollowed: vi.fn(), start: () => () => {} };
  const provides = [provide(liveShares, source), provide(followedUsers, followed)];
  const { shell } = renderInShell(<LiveNowBand />, [{ name: 'streams', provides }]);
  await act(() => vi.advanceTimersByTimeAsync(9_999));
  expect(screen.queryByRole('alert')).toBeNull();
  await act(() => vi.advanceTimersByTimeAsync(1));
  expect(screen.getByRole('alert').textContent).toMatch(/^Could not load activity .*Retry$/);
  await act(async () => answer.resolve({ ok: true, data: [share('ada')] }));
  expect(screen.queryByRole('alert')).toBeNull();
  screen.getByRole('button', { name: 'Open ada live: Night sky' });
  await act(() => shell.stop());
});
