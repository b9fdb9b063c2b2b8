import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { audioDataSource } from './audioDataSource.ts';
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
