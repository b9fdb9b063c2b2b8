import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { joinCommunityDialog } from '#communities/menus/menuServices.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ForumPane } from './ForumPane.tsx';

test.each([
  ['visitor', 1],
  ['linus', 0],
])('%s finds the way into the community below its forum: %i', async (userId, count) => {
  const community = sampleCommunity();
  renderInShell(
    <ForumPane
      community={community}
      channel={sampleChannel('questions', { type: 'forum' })}
      access={getCommunityAccess(userId, community)}
      currentMember={undefined}
      canCreate={false}
      longestText={250}
      onOpenPost={vi.fn()}
      onNotice={vi.fn()}
    />,
    [{ name: 'membership', provides: [provide(joinCommunityDialog, async () => () => null)] }],
    userId,
  );
  expect(screen.queryAllByRole('button', { name: 'Join community' })).toHaveLength(count);
});
