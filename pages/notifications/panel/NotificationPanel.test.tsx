import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import type { ReactNode } from 'react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { failure } from '#core/values/serviceResult.ts';
import { feature as friends } from '#people/friends/friends.feature.ts';
import { friendRequests } from '#people/relations/friendRequests.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { callPerson } from '#voice/calls/callPerson.ts';
import { feature as callNotices } from '#voice/notices.feature.ts';
import { notificationCenter } from '../inbox/notificationCenter.ts';
import { createSampleCenter, sampleNotification } from '../inbox/sampleNotifications.ts';
import { NotificationPanel } from './NotificationPanel.tsx';
import { NotificationsRouteSurface } from './NotificationsRouteSurface.tsx';

/** Without the news that it follows. */
const { start: _, ...friendsScreen } = friends;
const answer = vi.fn(async (_: string, _reply: string) => failure('NETWORK'));
const callBack = vi.fn(async () => {});
const ada = { userId: 'ada', displayName: 'Ada', username: 'ada' };
const waiting = { ...ada, id: 'r', direction: 'incoming', status: 'pending', createdAt: '' } as const;

function show(content: ReactNode, items: Parameters<typeof createSampleCenter>) {
  const center = createSampleCenter(...items);
  const requests = createStore<readonly (typeof waiting)[]>([waiting]);
  const provides = [
    provide(notificationCenter, center),
    provide(friendRequests, { ...requests, answer }),
    provide(callPerson, callBack),
  ];
  const { shell } = renderInShell(content, [friendsScreen, callNotices, { name: 'neighbours', provides }], 'linus');
  return { shell, center, requests };
}
async function open(...items: Parameters<typeof createSampleCenter>) {
  const content = (
    <>
      <button type="button" className="titlebar-notification-button" />
      <NotificationPanel />
    </>
  );
  const shown = show(content, items);
  act(shown.shell.overlays.toggleNotifications);
  await waitFor(() => expect(document.querySelector('.notif-panel')).not.toBeNull());
  return shown;
}
const press = (name: string | RegExp) => fireEvent.click(screen.getByRole('button', { name }));
const count = () => document.querySelectorAll('article').length;

test('shows fifty entries at a time, and begins anew with each tab', async () => {
  const readAt = new Date().toISOString();
  const items = Array.from({ length: 60 }, (_, n) => sampleNotification({ id: `n${n}`, title: `No. ${n}`, readAt }));
  const { shell } = await open(...items);
  // Looking through a list as long as this takes seconds.
  const [tabs, foot] = ['fieldset', 'footer'].map(part => within(document.querySelector<HTMLElement>(part)!));
  expect(count()).toBe(50);
  fireEvent.click(foot!.getByText('Load older notifications'));
  expect([count(), foot!.queryByText('Load older notifications')]).toEqual([60, null]);
  fireEvent.click(tabs!.getByText('Other'));
  expect(count()).toBe(50);
  fireEvent.click(tabs!.getByText('Replies'));
  screen.getByText('Nothing in this tab.');
  await act(() => shell.stop());
});

test('an entry leads to its subject, is read then, and can be removed', async () => {
  const context = { kind: 'link', label: '', deepLink: 'zuvan://friends' };
  const { shell, center } = await open(sampleNotification({ title: 'Look', context }), sampleNotification({ id: 'o' }));
  screen.getByRole('dialog', { name: 'Notifications' });
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('heading', { name: 'Notifications' })));
  press('Mark all read');
  screen.getByText("You've seen them all");
  fireEvent.click(
    within(screen.getByRole('article', { name: 'Something happened' })).getByRole('button', {
      name: 'Remove notification',
    }),
  );
  expect(count()).toBe(1);
  press(/^Look/);
  await waitFor(() => expect(shell.navigation.getSnapshot().view).toBe('friends'));
  expect(center.getSnapshot().items[0]?.readAt).toBeTruthy();
  expect(shell.overlays.getSnapshot().areNotificationsOpen).toBe(false);
  await act(() => shell.stop());
});

test('an entry whose subject is gone counts as read once it was pressed', async () => {
  const context = { kind: 'link', label: '', deepLink: 'zuvan://nowhere' };
  const { shell, center } = await open(sampleNotification({ title: 'Gone', context }));
  press(/^Gone/);
  expect(center.getSnapshot().items[0]?.readAt).toBeTruthy();
  await act(() => shell.stop());
});

test('whoever missed a call calls back from its entry, in the conversation that it leads to', async () => {
  const copy = { kind: 'missedCall', isVideo: true, about: 'Ada', place: 'Corvela', conversationId: 'c' } as const;
  const context = { kind: 'dm', label: 'Corvela', deepLink: 'zuvan://friends' };
  const { shell, center } = await open(
    sampleNotification({ category: 'dm', actorId: 'ada', localCopy: copy, context }),
  );
  press('Call Ada back');
  expect(callBack).toHaveBeenCalledWith('c', 'ada', 'video');
  await waitFor(() => expect(center.getSnapshot().items[0]?.readAt).toBeTruthy());
  await act(() => shell.stop());
});

test.each([
  ['the panel', open],
  ['the page', async (...items: Parameters<typeof open>) => show(<NotificationsRouteSurface />, items)],
])('%s answers a friend request that still waits, and again after a failure', async (_, open) => {
  answer.mockClear();
  const request = sampleNotification({ preferenceCategory: 'friend_request', friendRequestId: 'r', actorId: 'ada' });
  const { shell, requests } = await open(request);
  press('Decline');
  await screen.findByText('Check your connection and try again.');
  press('Retry');
  await waitFor(() =>
    expect(answer.mock.calls).toEqual([
      ['r', 'decline'],
      ['r', 'decline'],
    ]),
  );
  act(() => requests.set([]));
  expect(screen.queryByRole('button', { name: 'Decline' })).toBeNull();
  await act(() => shell.stop());
});
