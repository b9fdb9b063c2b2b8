import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { communityStore } from '../joined/communityStore.ts';
import type { ChannelRecord } from '../records/channelRecord.ts';
import { sampleChannel, sampleCommunity } from '../rules/sampleCommunity.ts';
import { bringChannel } from './bringChannel.ts';
import { deleteChannel } from './channelActions.ts';
import { channelService } from './channelService.ts';
import { communityStructureService } from './communityStructureService.ts';

test('a channel goes only after its owner has confirmed', async () => {
  const { shell } = renderInShell(<DialogLayer />, [], 'ada');
  const community = sampleCommunity();
  const [, stars] = community.categories[0]!.channels;
  const communities = shell.use(communityStore);
  act(() => {
    communities.addCommunity(community);
    communities.selection.switchCommunity('sky', 'stars');
  });
  const data = { deletedChannelId: 'stars', fallbackChannelId: 'welcome' };
  const remove = vi.spyOn(channelService, 'deleteChannel').mockResolvedValue({ ok: true, data });
  expect(await deleteChannel(shell, { ...community, ownerId: 'grace' }, stars!)).toBe(false);

  let deleted!: Promise<boolean>;
  act(() => {
    deleted = deleteChannel(shell, community, stars!);
  });
  await screen.findByRole('alertdialog');
  expect(remove).not.toHaveBeenCalled();
  fireEvent.click(screen.getByRole('button', { name: 'Delete' }));
  expect(await act(() => deleted)).toBe(true);
  expect(remove.mock.calls[0]![0]).toMatchObject({ channelId: 'stars', fallbackChannelId: 'welcome' });
  expect(communities.selection.getSnapshot().channel.id).toBe('welcome');
  remove.mockRestore();
});

test.each([
  ['past two others', 'welcome', { categoryId: 'talk' }, ['stars moons welcome', 'hall attic'], ['down', 'down']],
  [
    'before the first',
    'moons',
    { categoryId: 'talk', nextId: 'welcome' },
    ['moons welcome stars', 'hall attic'],
    ['up', 'up'],
  ],
  [
    'into another category',
    'stars',
    { categoryId: 'rooms', nextId: 'hall' },
    ['welcome moons', 'stars hall attic'],
    ['up'],
  ],
  ['to the end of another category', 'stars', { categoryId: 'rooms' }, ['welcome moons', 'hall attic stars'], ['down']],
  ['where it is', 'stars', { categoryId: 'talk', nextId: 'moons' }, ['welcome stars moons', 'hall attic'], []],
])('a channel dragged %s is there for everybody', async (_, channelId, spot, order, steps) => {
  const { shell } = renderInShell(null, [], 'ada');
  const talk = { id: 'talk', name: 'Talk', channels: ['welcome', 'stars', 'moons'].map(id => sampleChannel(id)) };
  const rooms = {
    id: 'rooms',
    name: 'Rooms',
    channels: [sampleChannel('hall'), sampleChannel('attic', { position: 1 })],
  };
  const communities = shell.use(communityStore);
  communities.addCommunity(sampleCommunity({ categories: [talk, rooms] }));
  const move = vi.spyOn(communityStructureService, 'moveTextChannel').mockResolvedValue({ ok: true, data: true });
  const update = vi
    .spyOn(channelService, 'updateChannel')
    .mockImplementation(async ({ channelId: id, categoryId = null }) => {
      return { ok: true, data: { ...sampleChannel(id), communityId: 'sky', topic: null, categoryId } as ChannelRecord };
    });
  await bringChannel(shell, 'sky', channelId, spot);
  const { categories } = communities.find('sky')!;
  expect(categories.map(({ channels }) => channels.map(({ id }) => id).join(' '))).toEqual(order);
  expect(move.mock.calls.map(([, , , direction]) => direction)).toEqual(steps);
  move.mockRestore();
  update.mockRestore();
});
