import { expect, test, vi } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { mapCommunityRow } from '../records/communityRecord.ts';
import { sampleChannel, sampleCommunity, sampleCommunityRow } from '../rules/sampleCommunity.ts';
import { channelUnreadService } from './channelUnreadService.ts';
import { communityReader, communityRoster } from './communityServices.ts';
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

test('a list that nobody could read is still asked for while somebody visits a community', async () => {
  vi.useFakeTimers();
  const lost = failure('NETWORK', 'The backend took too long.');
  const listCommunities = vi
    .fn(communityReader.absent.listCommunities)
    .mockResolvedValueOnce(lost)
    .mockResolvedValueOnce(lost);
  const provides = [provide(communityReader, { ...communityReader.absent, listCommunities })];
  const { use } = createShell({ userId: 'ada', report: vi.fn(), features: [{ name: 'reader', provides }] });
  const { listStatus, addCommunity, start } = use(communityStore);
  const stop = start();
  await vi.waitFor(() => expect(listStatus.getSnapshot()).toBe('failed'));
  addCommunity(sampleCommunity());
  await vi.advanceTimersByTimeAsync(30_000);
  expect([listCommunities.mock.calls.length, listStatus.getSnapshot()]).toEqual([2, 'failed']);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(listStatus.getSnapshot()).toBe('ready');
  stop();
  vi.useRealTimers();
});

test('communities whose channels got lost at the start have them soon, and nobody asks for their members', async () => {
  vi.useFakeTimers();
  const record = { ...mapCommunityRow(sampleCommunityRow()), currentUserMembershipUserId: 'ada' };
  const reader = {
    ...communityReader.absent,
    listCommunities: async () => ({ ok: true as const, data: [record] }),
    loadFeedChannelContext: vi
      .fn(communityReader.absent.loadFeedChannelContext)
      .mockResolvedValueOnce({ ok: false })
      .mockResolvedValueOnce({ ok: false })
      .mockResolvedValue({ ok: true, communities: [sampleCommunity({ memberRosterCoverage: 'partial' })] }),
  };
  const listMembers = vi.fn(communityRoster.absent.listMembers);
  const provides = [
    provide(communityReader, reader),
    provide(communityRoster, { ...communityRoster.absent, listMembers }),
  ];
  const { use } = createShell({ userId: 'ada', report: vi.fn(), features: [{ name: 'backend', provides }] });
  const stop = use(communityStore).start();
  const statusOf = () => use(communityStore).find('sky')?.structureStatus;
  await vi.waitFor(() => expect(statusOf()).toBe('failed'));
  await vi.advanceTimersByTimeAsync(65_000);
  expect([statusOf(), listMembers.mock.calls]).toEqual(['ready', []]);
  stop();
  vi.useRealTimers();
});

test('an open community whose members or their names got lost has them soon', async () => {
  vi.useFakeTimers();
  const [member] = sampleCommunity().members;
  const stored = { communityId: 'sky', joinedAt: '', avatarUrl: null, roleIds: [member!.roleId] };
  const nameless = { ...member!, ...stored, displayName: null, username: null, status: null };
  const lost = failure('NETWORK', 'The backend took too long.');
  const listMembers = vi
    .fn(communityRoster.absent.listMembers)
    .mockResolvedValueOnce(lost)
    .mockResolvedValueOnce(lost)
    .mockResolvedValueOnce({ ok: true, data: [nameless] })
    .mockResolvedValueOnce({ ok: true, data: [nameless] })
    .mockResolvedValue({ ok: true, data: [{ ...member!, ...stored }] });
  const features = [
    { name: 'roster', provides: [provide(communityRoster, { ...communityRoster.absent, listMembers })] },
  ];
  const communities = createShell({ userId: 'ada', report: vi.fn(), features }).use(communityStore);
  const stop = communities.start();
  await vi.advanceTimersByTimeAsync(0);
  communities.addCommunity(sampleCommunity({ memberRosterCoverage: 'partial', structureStatus: 'ready' }));
  const close = communities.openCommunity('sky');
  await vi.advanceTimersByTimeAsync(65_000);
  expect(communities.find('sky')?.memberRosterCoverage).toBeUndefined();
  await vi.advanceTimersByTimeAsync(120_000);
  expect(communities.find('sky')?.members).toMatchObject([{ displayName: member!.displayName }]);
  expect(listMembers).toHaveBeenCalledTimes(5);

  // Whoever joins is read alone.
  const [grace, named] = [
    { id: 'new', userId: 'new' },
    { ...member!, ...stored },
  ];
  listMembers.mockResolvedValueOnce({ ok: true, data: [{ ...nameless, ...grace }] });
  listMembers.mockResolvedValue({ ok: true, data: [named, { ...named, ...grace, displayName: 'Grace' }] });
  communities.seekMembers('sky', ['new']);
  await vi.advanceTimersByTimeAsync(35_000);
  expect(communities.find('sky')?.members[1]).toMatchObject({ displayName: 'Grace' });
  close();
  stop();
  vi.useRealTimers();
});

test('unread marks that couldn’t be counted at the start are there soon', async () => {
  vi.useFakeTimers();
  const state = { channelId: 'stars', unreadCount: 2, mentionCount: 0, lastMessageId: null, lastReadMessageId: null };
  const ask = vi.spyOn(channelUnreadService, 'listCommunityUnread').mockResolvedValue({ ok: true, data: [state] });
  ask.mockResolvedValueOnce(failure('UNREAD_FAILED')).mockResolvedValueOnce(failure('UNREAD_FAILED'));
  const loadFeedChannelContext = async () => ({ ok: true as const, communities: [sampleCommunity()] });
  const features = [
    { name: 'reader', provides: [provide(communityReader, { ...communityReader.absent, loadFeedChannelContext })] },
  ];
  const communities = createShell({ userId: 'ada', report: vi.fn(), features }).use(communityStore);
  const stop = communities.start();
  await vi.advanceTimersByTimeAsync(0);
  communities.addCommunity(sampleCommunity({ categories: [] }));
  void communities.reloadStructure('sky');
  await vi.advanceTimersByTimeAsync(65_000);
  expect(communities.find('sky')?.categories[0]?.channels.find(({ id }) => id === 'stars')?.unread).toBe(true);
  stop();
  ask.mockRestore();
  vi.useRealTimers();
});

test('channels don’t wait for unread marks that take long, and get them later', async () => {
  vi.useFakeTimers();
  const counts = Promise.withResolvers<Awaited<ReturnType<typeof channelUnreadService.listCommunityUnread>>>();
  const ask = vi.spyOn(channelUnreadService, 'listCommunityUnread').mockReturnValue(counts.promise);
  const loadFeedChannelContext = async () => ({ ok: true as const, communities: [sampleCommunity()] });
  const features = [
    { name: 'reader', provides: [provide(communityReader, { ...communityReader.absent, loadFeedChannelContext })] },
  ];
  const communities = createShell({ userId: 'ada', report: vi.fn(), features }).use(communityStore);
  for (const id of ['chosen', 'sky']) communities.addCommunity(sampleCommunity({ id, categories: [] }));
  void communities.reloadStructure('sky');
  await vi.advanceTimersByTimeAsync(2_000);
  const findChannel = () => communities.find('sky')?.categories[0]?.channels.find(({ id }) => id === 'stars');
  expect(findChannel()).toMatchObject({ name: 'stars' });
  const state = { channelId: 'stars', unreadCount: 2, mentionCount: 0, lastMessageId: null, lastReadMessageId: null };
  counts.resolve({ ok: true, data: [state] });
  await vi.advanceTimersByTimeAsync(0);
  expect(findChannel()?.unread).toBe(true);
  expect(ask).toHaveBeenCalledTimes(1);
  ask.mockRestore();
  vi.useRealTimers();
});

test('a channel that is closed to somebody and opened again is there as soon as somebody writes in it, however often', async () => {
  const categories = [{ id: 'talk', name: 'Talk', channels: [sampleChannel('stars')] }];
  const loadFeedChannelContext = async () => ({ ok: true as const, communities: [sampleCommunity({ categories })] });
  const features = [
    { name: 'reader', provides: [provide(communityReader, { ...communityReader.absent, loadFeedChannelContext })] },
  ];
  const communities = createShell({ userId: 'ada', report: vi.fn(), features }).use(communityStore);
  communities.addCommunity(sampleCommunity({ structureStatus: 'ready' }));
  for (let times = 0; times < 2; times += 1) {
    communities.removeChannel({ communityId: 'sky', channelId: 'stars' });
    await communities.seekChannels('sky', ['stars']);
    expect(communities.find('sky')?.categories[0]?.channels.map(({ id }) => id)).toContain('stars');
  }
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

test('whoever leaves or gets another role while all members are read again doesn’t come back as before', async () => {
  const { members } = sampleCommunity();
  const answer = Promise.withResolvers<Awaited<ReturnType<typeof communityRoster.absent.listMembers>>>();
  const roster = { ...communityRoster.absent, listMembers: () => answer.promise };
  const features = [{ name: 'roster', provides: [provide(communityRoster, roster)] }];
  const communities = createShell({ userId: 'ada', report: vi.fn(), features }).use(communityStore);
  communities.addCommunity(sampleCommunity());
  const reading = communities.reloadCommunity('sky');
  communities.patchCommunity('sky', { members: members.filter(({ userId }) => userId !== 'grace') });
  const roles = { roleId: 'sky-moderator-role', roleIds: ['sky-moderator-role'] };
  communities.changeCommunityMembers('sky', new Map([['linus', roles]]));
  const stored = { communityId: 'sky', joinedAt: '', avatarUrl: null, status: null };
  answer.resolve({ ok: true, data: members.map(one => ({ ...one, ...stored, roleIds: [one.roleId] })) });
  await reading;
  const found = communities.find('sky')?.members.map(({ userId, roleId }) => `${userId} ${roleId}`);
  expect(found).toEqual(['ada sky-owner-role', 'linus sky-moderator-role']);
});

test('whoever leaves and comes back is among the members again, however often', async () => {
  const { members } = sampleCommunity();
  const stored = { communityId: 'sky', joinedAt: '', avatarUrl: null, status: null };
  const listMembers: typeof communityRoster.absent.listMembers = async (_, userIds) => ({
    ok: true,
    data: members.filter(one => userIds?.includes(one.userId)).map(one => ({ ...one, ...stored, roleIds: [] })),
  });
  const roster = { ...communityRoster.absent, listMembers };
  const features = [{ name: 'roster', provides: [provide(communityRoster, roster)] }];
  const communities = createShell({ userId: 'ada', report: vi.fn(), features }).use(communityStore);
  communities.addCommunity(sampleCommunity());
  for (let times = 0; times < 2; times += 1) {
    communities.patchCommunity('sky', { members: members.filter(({ userId }) => userId !== 'grace') });
    communities.seekMembers('sky', ['grace']);
    await vi.waitFor(() => expect(communities.find('sky')?.members.map(one => one.userId)).toContain('grace'));
  }
});
