import { act, screen } from '@testing-library/react';
import { test } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import { createSampleCenter, sampleNotification } from '#notifications/inbox/sampleNotifications.ts';
import { friendRequests } from '#people/relations/friendRequests.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { HomeFeed } from '../home/homeParts.ts';
import { HomeSummaryHeader } from './HomeSummaryHeader.tsx';

const feed = { counts: { feed: 0, following: 0, unread: 0, saved: 0 } } as HomeFeed;

test('the greeting tells of missed calls, of what is unread in communities, and of people who wait for an answer', async () => {
  const request = { id: 'r', userId: 'ada', direction: 'incoming' };
  const requests = { getSnapshot: () => [request], subscribe: () => () => {}, answer: async () => ({ ok: true }) };
  const missed = { kind: 'missedCall', isVideo: false, about: 'Ada', place: '' } as const;
  const inbox = createSampleCenter(sampleNotification({ localCopy: missed }));
  const provides = [provide(friendRequests, requests as never), provide(notificationCenter, inbox)];
  const { shell } = renderInShell(<HomeSummaryHeader feed={feed} />, [{ name: 'friends', provides }]);
  const categories = [{ id: 'talk', name: 'Talk', channels: [sampleChannel('stars', { unread: true })] }];
  const community = sampleCommunity({ categories, currentUserMembershipUserId: 'linus' });
  await act(async () => shell.use(communityStore).addCommunity(community));
  await screen.findByText(
    'Since your last visit: 1 missed call, something new in your communities, and 1 friend request.',
  );
});
