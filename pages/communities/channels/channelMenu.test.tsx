import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { OpenChannelHeader } from '#chat/screen/OpenChannelHeader.tsx';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { inviteDialog, managementPanel } from '../menus/menuServices.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { sampleChannel, sampleCommunity } from '../rules/sampleCommunity.ts';
import { CommunitySidebarHost } from '../sidebar/CommunitySidebarHost.tsx';

const stars = sampleChannel('stars');
const categories = [{ id: 'talk', name: 'Talk', channels: [stars, sampleChannel('moons')] }];
const sky = sampleCommunity({ structureStatus: 'ready', currentUserMembershipUserId: 'linus', categories });
const first = ['Saved', 'Mute notifications', 'Notify me of every message', 'Feed'];
const [invite, copyName, copyId] = ['Create invite', 'Copy channel name', 'Copy ID for support'];

test.each([
  ['linus', [...first, invite, copyName, copyId]],
  ['ada', [...first, 'Edit channel topic', invite, copyName, 'Edit channel', 'Access', copyId, 'Delete channel']],
])('a channel offers %s the same in its header and in the list, also once it is muted', async (userId, offered) => {
  const { shell } = renderInShell(
    <>
      <CommunitySidebarHost />
      <OpenChannelHeader
        community={sky}
        channel={stars}
        access={getCommunityAccess(userId, sky)}
        searchQuery={undefined}
        onSearch={() => {}}
        isAsideTaken={false}
        onFreeAside={() => {}}
      />
    </>,
    [
      {
        name: 'invitations',
        provides: [provide(inviteDialog, async () => () => null), provide(managementPanel, async () => () => null)],
      },
    ],
    userId,
  );
  act(() => {
    shell.use(communityStore).replaceCommunities([sky]);
    shell.use(communityStore).selection.switchCommunity('sky');
  });
  const inHeader = async () => {
    fireEvent.click(screen.getByRole('button', { name: 'Channel options' }));
    return [...(await screen.findByRole('menu')).querySelectorAll<HTMLElement>('.ui-menu-item')];
  };
  // Some have a second line below.
  const labelOf = (item: HTMLElement) => item.querySelector('.ui-menu-label')?.firstChild?.textContent;
  const inList = () => {
    fireEvent.contextMenu(screen.getByRole('button', { name: 'stars' }));
    const items = shell.overlays.getSnapshot().menu?.items ?? [];
    return items.flatMap(item => (item === 'line' ? [] : item.label));
  };
  const items = await inHeader();
  expect(items.map(labelOf)).toEqual(offered);
  expect(inList()).toEqual(offered);
  fireEvent.click(items[1]!);
  const unmuted = offered.with(1, 'Unmute notifications').toSpliced(2, 1);
  expect(inList()).toEqual(unmuted);
  expect((await inHeader()).map(labelOf)).toEqual(unmuted);
});
