import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { OpenChannelHeader } from './OpenChannelHeader.tsx';

test.each([
  [false, 'Show members (3)'],
  [true, 'Show members'],
])('the button for the members counts them where all may read (private: %s)', (isPrivate, says) => {
  const community = sampleCommunity();
  renderInShell(
    <OpenChannelHeader
      community={community}
      channel={sampleChannel('stars', { isPrivate })}
      access={getCommunityAccess('ada', community)}
      searchQuery={undefined}
      onSearch={vi.fn()}
      isAsideTaken={false}
      onFreeAside={vi.fn()}
    />,
    [],
    'ada',
  );
  expect(screen.getByRole('button', { name: 'Show members' }).dataset.tooltip).toBe(says);
});
