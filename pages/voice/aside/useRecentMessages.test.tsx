import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { serverClock } from '#core/backend/serverClock.ts';
import { useRecentMessages } from './useRecentMessages.ts';

test('a clock that runs an hour ahead hides nothing', () => {
  const learnTime = serverClock.follow();
  const createdAt = new Date(Date.now() - 3_600_000).toISOString();
  learnTime(createdAt);
  const { result } = renderHook(() => useRecentMessages([{ createdAt }]));
  expect(result.current).toHaveLength(1);
  learnTime(new Date().toISOString());
});

test('what is written beside a room goes by itself after half an hour', () => {
  vi.useFakeTimers({ now: new Date('2030-05-01T12:00:00Z') });
  const clock = vi.spyOn(serverClock, 'now').mockImplementation(() => Date.now());
  const messages = [
    { id: 'old', createdAt: '2030-05-01T11:29:59Z' },
    { id: 'nearly', createdAt: '2030-05-01T11:30:10Z' },
    { id: 'deleted', createdAt: '2030-05-01T11:59:00Z', deletedAt: '2030-05-01T11:59:30Z' },
    { id: 'new', createdAt: '2030-05-01T11:59:50Z' },
    { id: 'timeless', createdAt: 'soon' },
  ];
  const { result } = renderHook(() => useRecentMessages(messages));
  const shown = () => result.current.map(({ id }) => id);
  expect(shown()).toEqual(['nearly', 'new', 'timeless']);
  act(() => vi.advanceTimersByTime(10_100));
  expect(shown()).toEqual(['new', 'timeless']);
  clock.mockRestore();
  vi.useRealTimers();
});
