import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { dmWaiting } from '#direct/unread/dmUnread.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import { createSampleCenter, sampleNotification } from '#notifications/inbox/sampleNotifications.ts';
import { friendRequests } from '#people/relations/friendRequests.ts';
import { provide } from '#shell/kernel/service.ts';
import { view } from '#shell/navigation/view.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import type { HomeFeed } from '../home/homeParts.ts';
import { HomeSummaryHeader } from './HomeSummaryHeader.tsx';

const feed = { counts: { feed: 0, following: 0, unread: 0, saved: 0 } } as HomeFeed;

test('the greeting tells of missed calls, of people who wait for an answer, and where something is unread, and leads there', async () => {
  const request = { id: 'r', userId: 'ada', direction: 'incoming' };
  const requests = { getSnapshot: () => [request], subscribe: () => () => {}, answer: async () => ({ ok: true }) };
  const missed = { kind: 'missedCall', isVideo: false, about: 'Ada', place: '' } as const;
  const inbox = createSampleCenter(sampleNotification({ localCopy: missed }));
  const waiting = createStore({ messages: 2, calls: 1 });
  const provides = [standIn(friendRequests, requests), provide(notificationCenter, inbox), standIn(dmWaiting, waiting)];
  const shows = [view('community', { load: async () => () => null })];
  const { shell } = renderInShell(<HomeSummaryHeader feed={feed} />, [{ name: 'around', provides, shows }]);
  const categories = [
    { id: 'talk', name: 'Talk', channels: [sampleChannel('hall'), sampleChannel('stars', { unread: true })] },
  ];
  const community = sampleCommunity({ categories, currentUserMembershipUserId: 'linus' });
  await act(async () => shell.use(communityStore).addCommunity(community));
  const way = await screen.findByRole('button', { name: '#stars' });
  expect(way.parentElement!.textContent).toBe(
    'Since your last visit: 2 messages, 2 missed calls, something new in #stars, and 1 friend request.',
  );
  fireEvent.click(way);
  await waitFor(() =>
    expect(shell.use(communityStore).selection.getSnapshot()).toMatchObject({ channel: { id: 'stars' } }),
  );
});

test('a window that stood open overnight says good morning', () => {
  onTestFinished(() => void vi.useRealTimers());
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 4, 4, 20) });
  renderInShell(<HomeSummaryHeader feed={feed} />);
  screen.getByRole('heading', { name: 'Good evening' });
  vi.setSystemTime(new Date(2026, 4, 5, 9));
  act(() => void document.dispatchEvent(new Event('visibilitychange')));
  screen.getByRole('heading', { name: 'Good morning' });
});
