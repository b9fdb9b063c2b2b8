import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { FrequentCommunities } from '../frame/FrequentCommunities.tsx';
import { ServerRail } from '../frame/ServerRail.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { CommunitySidebarHost } from '../sidebar/CommunitySidebarHost.tsx';
import { inviteDialog, leaveCommunityDialog, newChannelDialog } from './menuServices.ts';

const dialog = async () => () => null;
const dialogs = [inviteDialog, newChannelDialog, leaveCommunityDialog].map(name => provide<unknown>(name, dialog));

const rest = ['Mute community', 'Notify me of every message', 'Copy ID for support', 'Leave community'];

test.each([
  ['ada', ['Dark Sky', 'Invite people', 'Create channel', ...rest]],
  ['linus', ['Dark Sky', 'Invite people', ...rest]],
])('a community offers %s the same wherever it stands', (userId, offered) => {
  const { shell } = renderInShell(
    <>
      <FrequentCommunities compact={false} />
      <ServerRail />
      <CommunitySidebarHost />
    </>,
    [{ name: 'neighbours', provides: dialogs }],
    userId,
  );
  act(() => {
    shell.use(communityStore).replaceCommunities([sampleCommunity({ currentUserMembershipUserId: userId })]);
    shell.use(communityStore).selection.switchCommunity('sky');
  });
  const [entry, tile] = screen.getAllByRole('button', { name: 'Open Dark Sky' });
  for (const place of [entry!, tile!, screen.getByText('3 members')]) {
    act(() => shell.overlays.closeMenu());
    fireEvent.contextMenu(place);
    const items = shell.overlays.getSnapshot().menu?.items ?? [];
    expect(items.flatMap(item => (item === 'line' ? [] : item.label))).toEqual(offered);
  }
});
