import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { provide } from '#shell/kernel/service.ts';
import { createCommunityDialog } from '#shell/navigation/navigationServices.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { sampleChannel, sampleCommunity } from '../rules/sampleCommunity.ts';
import { ServerRail } from './ServerRail.tsx';

const channels = [sampleChannel('stars', { unread: true })];
const communities = [
  sampleCommunity({ id: 'sky', name: 'Dark Sky', currentUserMembershipUserId: 'linus' }),
  sampleCommunity({
    id: 'sea',
    name: 'Open Sea',
    currentUserMembershipUserId: 'linus',
    categories: [{ id: 'talk', name: 'Talk', channels }],
  }),
  sampleCommunity({ id: 'visited', name: 'Visited' }),
  sampleCommunity({ id: 'waves', name: 'Waves', kind: 'radio', currentUserMembershipUserId: 'linus' }),
];

test('holds the communities that the person belongs to, and says which is open and where something is unread', async () => {
  const { shell, container } = renderInShell(<ServerRail />);
  act(() => shell.use(communityStore).replaceCommunities(communities));
  const tiles = Array.from(container.querySelectorAll('.server-rail .server-button'));
  expect(tiles.map(tile => [tile.getAttribute('title'), tile.getAttribute('aria-label')])).toEqual([
    ['Dark Sky', 'Open Dark Sky'],
    ['Open Sea', 'Open Open Sea, Unread'],
  ]);
  fireEvent.click(tiles[1]!);
  await waitFor(() => expect(tiles[1]!.getAttribute('aria-current')).toBe('page'));
  expect(shell.use(communityStore).selection.getSnapshot().community.id).toBe('sea');
  fireEvent.click(screen.getByRole('button', { name: 'Communities' }));
  await waitFor(() => expect(tiles[1]!.getAttribute('aria-current')).toBeNull());
  fireEvent.contextMenu(tiles[0]!, { clientX: 7 });
  expect(shell.overlays.getSnapshot().menu).toMatchObject({ x: 7, label: 'Dark Sky' });
});

test('offers to found a community where that can be done', () => {
  const create = () => screen.queryByRole('button', { name: 'Create community' });
  const { unmount } = renderInShell(<ServerRail />);
  expect(create()).toBeNull();
  unmount();
  const load = vi.fn(async () => () => null);
  const { shell } = renderInShell(<ServerRail />, [
    { name: 'communities', provides: [provide(createCommunityDialog, load)] },
  ]);
  fireEvent.click(create()!);
  expect(shell.dialogs.getSnapshot()).toMatchObject([{ load }]);
});
