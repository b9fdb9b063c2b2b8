import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { deleteChannel } from './channelActions.ts';
import { channelService } from './channelService.ts';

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
