import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { messageStore } from '#chat/history/messageStore.ts';
import { createStore } from '#core/state/store.ts';
import { feature as direct } from '#direct/direct.feature.ts';
import { feature as home } from '#feed/home/home.feature.ts';
import { sidebarFoot } from '#shell/frame/framePlaces.ts';
import { GlobalSidebar } from '#shell/frame/GlobalSidebar.tsx';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { deviceChoices } from '#shell/notices/deviceChoices.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { feature as communities } from '../communities.feature.ts';
import { communityReader } from '../joined/communityServices.ts';
import { communityStore } from '../joined/communityStore.ts';
import { sampleChannel, sampleCommunity } from '../rules/sampleCommunity.ts';
import { feature as panes } from './frame.feature.ts';

const linus = { userId: 'linus', displayName: 'Linus' };
const load = async () => () => null;
/** As if all of them were built. */
const screens = {
  name: 'screens',
  shows: [home, direct, communities]
    .flatMap(({ shows = [] }) => shows)
    .map(({ entry, ...screen }) => ({
      ...screen,
      load,
      ...(entry && { entry: { ...entry, badge: () => createStore(entry.key === 'dm' ? 120 : 0) } }),
    })),
};
const open = (features: Parameters<typeof renderInShell>[1] = [], compact?: boolean) =>
  renderInShell(<GlobalSidebar person={linus} onLogout={vi.fn()} {...(compact && { compact })} />, [
    panes,
    screens,
    ...features,
  ]);

const button = (name: string | RegExp) => screen.getByRole('button', { name });
const joined = (id: string, name: string) => sampleCommunity({ id, name, currentUserMembershipUserId: 'linus' });
const frequent = () => screen.getByRole('region', { name: 'Joined communities' });
const rows = () => Array.from(frequent().querySelectorAll('.sidebar-community'), row => row.getAttribute('title'));

beforeEach(() => deviceChoices.sidebarMode.choose('wide'));

test('shows where the person is and what calls for them', async () => {
  const { shell, container } = open();
  const current = () => Array.from(container.querySelectorAll('.is-active'), one => one.getAttribute('data-nav-key'));
  expect(current()).toEqual(['feed']);
  const messages = button('Open direct messages');
  expect(messages.textContent).toBe('Messages99+');
  expect(messages.getAttribute('aria-description')).toBe('Messages: 120 unread');
  fireEvent.click(messages);
  await waitFor(() => expect(current()).toEqual(['dm']));
  fireEvent.click(button('Open user settings'));
  expect(shell.overlays.getSnapshot().settings).toBe('Account');
  expect(current()).toEqual(['dm', 'settings']);
});

test('what somebody has going on stays in sight, however many places there are', async () => {
  const call = { name: 'call', load: async () => () => <button type="button">End call</button> };
  open([{ name: 'calls', adds: [add(sidebarFoot, 10, call)] }]);
  const end = await screen.findByRole('button', { name: 'End call' });
  expect(end.closest('#global-sidebar-content')).toBeNull();
});

test('arrows go round the whole column, past what is closed', () => {
  const { shell } = open();
  act(() => shell.use(communityStore).replaceCommunities([joined('sky', 'Dark Sky')]));
  fireEvent.click(button('Communities'));
  const press = (key: string) => {
    fireEvent.keyDown(document.activeElement!, { key });
    return document.activeElement!.getAttribute('aria-label') ?? document.activeElement!.textContent;
  };
  button('Home').focus();
  expect(['ArrowDown', 'Home', 'ArrowUp', 'ArrowDown', 'End'].map(press)).toEqual([
    'Open direct messages',
    'Collapse sidebar',
    'Log out',
    'Collapse sidebar',
    'Log out',
  ]);
  button('View all communities').focus();
  expect(press('ArrowDown')).toBe('Open your profile, Linus');
  expect(document.querySelectorAll('[data-arrow-stop][tabindex="0"]')).toHaveLength(1);
});

test('keeps the width that the person chose, and the focus on the button', () => {
  const { unmount, container } = open();
  const mode = () => container.querySelector('.global-app-sidebar')!.getAttribute('data-navigation-mode');
  const toggle = button('Collapse sidebar');
  toggle.focus();
  fireEvent.click(toggle);
  expect(mode()).toBe('compact');
  expect(document.activeElement).toBe(button('Expand sidebar'));
  unmount();
  open();
  expect(button('Expand sidebar').getAttribute('aria-expanded')).toBe('false');
});

test('a window without room for it has no choice', () => {
  const { container } = open([], true);
  expect(container.querySelector('[data-navigation-mode="compact"]')).not.toBeNull();
  expect(screen.queryByRole('button', { name: 'Expand sidebar' })).toBeNull();
});

test('brings the communities that are opened most to the top, and says where something is unread', async () => {
  const { shell } = open();
  const channels = [sampleChannel('tides', { unread: true, mentions: 2 })];
  act(() => {
    shell
      .use(communityStore)
      .replaceCommunities([
        joined('sky', 'Dark Sky'),
        { ...joined('sea', 'Open Sea'), categories: [{ id: 'talk', name: 'Talk', channels }] },
        sampleCommunity({ id: 'visited', name: 'Visited', members: [] }),
      ]);
  });
  expect(rows()).toEqual(['Open Sea', 'Dark Sky']);
  expect(button('Open Open Sea').textContent).toMatch(/Open Sea2$/);
  fireEvent.click(button('Open Dark Sky'));
  await waitFor(() => expect(rows()).toEqual(['Dark Sky', 'Open Sea']));
  expect(button('Open Dark Sky').getAttribute('aria-current')).toBe('page');
});

test('says when communities can’t be loaded, and tries again', async () => {
  const listCommunities = vi
    .fn()
    .mockResolvedValueOnce({ ok: false, error: { code: 'NETWORK', message: '' } })
    .mockResolvedValue({ ok: true, data: [] });
  const reader = { ...communityReader.absent, listCommunities };
  const { shell } = open([
    { name: 'joined', keeps: [communityStore, messageStore] },
    { name: 'backend', provides: [provide(communityReader, reader)] },
  ]);
  expect(screen.getByRole('region', { name: 'Communities are loading' }).getAttribute('aria-busy')).toBe('true');
  act(() => shell.start());
  const failure = await screen.findByRole('alert');
  expect(failure.textContent).toContain('Communities could not be loaded');
  fireEvent.click(within(failure).getByRole('button', { name: 'Try again' }));
  await screen.findByText('Join a community to pin it here.');
  await shell.stop();
});
