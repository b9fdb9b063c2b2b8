import { expect, test, vi } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { sampleChannel, sampleCommunity } from '../rules/sampleCommunity.ts';
import { communityReader } from './communityServices.ts';
import { communityStore } from './communityStore.ts';

test('a list that came too late is asked for again by itself, and one that is there is not', async () => {
  vi.useFakeTimers();
  const listCommunities = vi
    .fn(communityReader.absent.listCommunities)
    .mockResolvedValueOnce(failure('NETWORK', 'The backend took too long.'));
  const features = [
    { name: 'reader', provides: [provide(communityReader, { ...communityReader.absent, listCommunities })] },
  ];
  const { use } = createShell({ userId: 'ada', report: vi.fn(), features });
  const stop = use(communityStore).start();
  const { listStatus } = use(communityStore);
  await vi.waitFor(() => expect(listStatus.getSnapshot()).toBe('failed'));
  await vi.advanceTimersByTimeAsync(30_000);
  expect(listStatus.getSnapshot()).toBe('ready');
  await vi.advanceTimersByTimeAsync(60_000);
  expect(listCommunities).toHaveBeenCalledTimes(2);
  stop();
  vi.useRealTimers();
});

test('a channel that somebody moves while their community is read again stays there', async () => {
  const stored = (...ids: string[]) => {
    const categories = [{ id: 'talk', name: 'Talk', channels: ids.map(id => sampleChannel(id)) }];
    return { ok: true as const, communities: [sampleCommunity({ categories })] };
  };
  const loadFeedChannelContext = vi
    .fn(communityReader.absent.loadFeedChannelContext)
    .mockResolvedValueOnce(stored('welcome', 'stars'))
    .mockResolvedValueOnce(stored('welcome', 'stars'))
    .mockResolvedValueOnce(stored('stars', 'welcome'));
  const features = [
    { name: 'reader', provides: [provide(communityReader, { ...communityReader.absent, loadFeedChannelContext })] },
  ];
  const { use } = createShell({ userId: 'ada', report: vi.fn(), features });
  const communities = use(communityStore);
  communities.addCommunity(sampleCommunity());
  await communities.reloadStructure('sky');
  const reading = communities.reloadStructure('sky');
  communities.moveChannel('sky', 'talk', 'welcome', 'down');
  await reading;
  expect(communities.find('sky')?.categories[0]?.channels.map(({ id }) => id)).toEqual(['stars', 'welcome']);
});
