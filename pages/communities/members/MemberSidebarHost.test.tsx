import { act, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { communityStore } from '../joined/communityStore.ts';
import { sampleChannel, sampleCommunity } from '../rules/sampleCommunity.ts';
import { MemberSidebarHost } from './MemberSidebarHost.tsx';

test('beside a closed channel stand only those who read there', () => {
  const { shell } = renderInShell(<MemberSidebarHost />, [], 'ada');
  const seenBy = { 'sky-member-role': false };
  const channels = [sampleChannel('welcome'), sampleChannel('board', { seenBy })];
  const { selection, replaceCommunities } = shell.use(communityStore);
  act(() => {
    replaceCommunities([sampleCommunity({ categories: [{ id: 'talk', name: 'Talk', channels }] })]);
    selection.switchCommunity('sky');
  });
  for (const [channel, isThere] of [
    ['welcome', true],
    ['board', false],
  ] as const) {
    act(() => selection.setActiveChannelId(channel));
    expect(screen.queryByText('linus') !== null).toBe(isThere);
    screen.getByText('grace');
  }
});

test('the owner and the person themselves stand there also where nobody lists them', () => {
  const { shell } = renderInShell(<MemberSidebarHost />, [], 'linus');
  const { selection, replaceCommunities } = shell.use(communityStore);
  const [, grace] = sampleCommunity().members;
  act(() => {
    replaceCommunities([sampleCommunity({ members: [grace!], currentUserMembershipUserId: 'linus' })]);
    selection.switchCommunity('sky');
  });
  screen.getByRole('complementary', { name: 'Dark Sky · #welcome · Members' });
  screen.getByText('Community owner');
  screen.getByText('You');
});
