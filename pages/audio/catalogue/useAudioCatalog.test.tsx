import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { audioDataSource } from './audioDataSource.ts';
import type { RadioSessionRow } from './parts/audioRows.ts';
import { sampleRadioSession } from './sampleRadioSession.ts';
import { usePodcastEpisodes, useRadioSessions } from './useAudioCatalog.ts';

test.each([
  { name: 'broadcasts', use: useRadioSessions, list: 'listRadioSessions' },
  { name: 'episodes', use: usePodcastEpisodes, list: 'listPodcastEpisodes' },
] as const)('$name are read again when something has changed', async ({ use, list }) => {
  let tell = () => {};
  vi.spyOn(audioDataSource, 'subscribe').mockImplementation((_, onChange) => {
    tell = onChange;
    return () => {};
  });
  const read = vi.spyOn(audioDataSource, list).mockResolvedValue({ ok: true, data: [] });
  const { result } = renderHook(() => use('waves'));
  await expect.poll(() => result.current.state).toBe('there');
  act(tell);
  await expect.poll(() => read.mock.calls.length).toBe(2);
  expect(read).toHaveBeenLastCalledWith('waves');
  vi.restoreAllMocks();
});

test('a broadcast is over as soon as it ends, however long the list takes', async () => {
  const session = sampleRadioSession({ status: 'live' });
  const { id, communityId } = session;
  const subscribe = vi.spyOn(audioDataSource, 'subscribe').mockReturnValue(() => {});
  vi.spyOn(audioDataSource, 'listRadioSessions').mockResolvedValue({ ok: true, data: [session] });
  const { result } = renderHook(() => useRadioSessions(communityId));
  await expect.poll(() => result.current.state).toBe('there');
  const row = { id, community_id: communityId, status: 'ended' } as RadioSessionRow;
  act(() => subscribe.mock.lastCall![2]!(row));
  expect(result.current).toMatchObject({ data: [{ status: 'ended', title: session.title }] });
  vi.restoreAllMocks();
});
