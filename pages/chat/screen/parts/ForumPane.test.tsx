import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { joinCommunityDialog } from '#communities/menus/menuServices.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ForumPane } from './ForumPane.tsx';

const drawForum = (userId: string, community = sampleCommunity()) => (
  <ForumPane
    community={community}
    channel={sampleChannel('questions', { type: 'forum' })}
    access={getCommunityAccess(userId, community)}
    currentMember={undefined}
    canCreate={false}
    longestText={250}
    onOpenPost={vi.fn()}
    onNotice={vi.fn()}
  />
);

test('whoever writes on after correcting an answer to a post writes the next one, and presses nothing', () => {
  renderInShell(
    <>
      {drawForum('linus')}
      <aside>
        <button type="button">Message actions</button>
        <div className="chat-short-composer">
          <textarea />
        </div>
      </aside>
    </>,
  );
  const actions = screen.getByRole('button', { name: 'Message actions' });
  actions.focus();
  fireEvent.keyDown(actions, { key: 'A' });
  expect(document.activeElement).toBe(screen.getByRole('textbox'));
});

test.each([
  ['visitor', 1],
  ['linus', 0],
])('%s finds the way into the community below its forum: %i', async (userId, count) => {
  renderInShell(
    drawForum(userId),
    [{ name: 'membership', provides: [provide(joinCommunityDialog, async () => () => null)] }],
    userId,
  );
  expect(screen.queryAllByRole('button', { name: 'Join community' })).toHaveLength(count);
});
