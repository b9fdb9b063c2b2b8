import { screen } from '@testing-library/react';
import { test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import * as memberships from '#people/members/listCommunityIds.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { useMutualCommunities } from './useMutualCommunities.ts';

function Names() {
  const communities = useMutualCommunities('ada');
  return communities.state === 'there' && <p>{communities.data.map(({ name }) => name).join(', ')}</p>;
}

test('two people share no community in which one of them only looks around', async () => {
  const list = vi.spyOn(memberships, 'listCommunityIds').mockResolvedValue({ ok: true, data: ['club', 'sky'] });
  const { shell } = renderInShell(<Names />);
  const communities = shell.use(communityStore);
  communities.addCommunity(sampleCommunity({ id: 'sky', name: 'Sky', currentUserMembershipUserId: 'linus' }));
  communities.addCommunity(sampleCommunity({ id: 'club', name: 'Club' }));
  await screen.findByText('Sky');
  list.mockRestore();
});
