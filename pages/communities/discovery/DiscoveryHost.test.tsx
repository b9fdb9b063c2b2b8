/*
 * Checks what happens when the listing and the store disagree about a membership. The listing is
 * mocked to call the person a member, while the reader gives no communities at all, so opening the
 * card has to lead to the dialog for joining.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { communityReader } from '../joined/communityServices.ts';
import { communityStore } from '../joined/communityStore.ts';
import { communityDiscoveryService } from '../listing/communityDiscoveryService.ts';
import { mapDiscoveryRow } from '../listing/discoveryCommunity.ts';
import { joinCommunityDialog } from '../menus/menuServices.ts';
import { DiscoveryHost } from './DiscoveryHost.tsx';

test('whoever has left a community since it was listed can come back from there', async () => {
  const row = { id: 'sky', name: 'Dark Sky', accent_color: '', description: '', icon_url: null, banner_url: null };
  // is_member is what makes the card offer "Open", though the store doesn't know this community.
  const listed = mapDiscoveryRow({ ...row, member_count: 7, category: 'study', is_member: true });
  vi.spyOn(communityDiscoveryService, 'listPublicCommunities').mockResolvedValue({ ok: true, data: [listed] });
  const reader = { ...communityReader.absent, loadFeedChannelContext: async () => ({ ok: true, communities: [] }) };
  const load = async () => () => null;
  const provides = [provide(communityReader, reader), provide(joinCommunityDialog, load)];
  const { shell } = renderInShell(
    <DiscoveryHost view="discovery" />,
    [{ name: 'communities', keeps: [communityStore], provides }],
    'linus',
  );
  fireEvent.click(await screen.findByRole('button', { name: 'Open: Dark Sky' }));
  // The dialog opens only after some asynchronous work, hence the waiting.
  await waitFor(() => expect(shell.dialogs.getSnapshot()).toMatchObject([{ load, props: { communityId: 'sky' } }]));
  await shell.stop();
});
