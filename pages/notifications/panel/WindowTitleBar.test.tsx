import { act, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { controlNetwork } from '#core/network/controlNetwork.ts';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { createStore } from '#core/state/store.ts';
import { type PresencePreference, presenceControl } from '#shell/chrome/presenceControl.ts';
import { WindowTitleBar } from '#shell/chrome/WindowTitleBar.tsx';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { notificationCenter } from '../inbox/notificationCenter.ts';
import { createSampleCenter, sampleNotification } from '../inbox/sampleNotifications.ts';
import { feature } from './panel.feature.ts';

const linus = { userId: 'linus', displayName: 'Linus' };
const button = (name: string | RegExp) => screen.getByRole('button', { name });

/** What the network says, without asking one. */
function followNetwork() {
  const become = controlNetwork();
  become({ product: 'ONLINE' });
  vi.spyOn(networkStatusService, 'start').mockReturnValue(() => {});
  const check = vi
    .spyOn(networkStatusService, 'checkBackendHealth')
    .mockResolvedValue(networkStatusService.getSnapshot());
  return { become, check };
}

afterEach(() => vi.restoreAllMocks());

test('leads to search and notifications, and counts those', () => {
  followNetwork();
  const center = createSampleCenter(...Array.from({ length: 100 }, (_, n) => sampleNotification({ id: `n${n}` })));
  const { shell } = renderInShell(<WindowTitleBar person={linus} />, [
    feature,
    { name: 'notifications', provides: [provide(notificationCenter, center)] },
  ]);
  expect(screen.getByText('99+')).toBeTruthy();
  fireEvent.click(button('Open notifications'));
  fireEvent.click(button('Search or jump to…'));
  expect(shell.overlays.getSnapshot()).toMatchObject({ areNotificationsOpen: true, isPaletteOpen: true });
  expect(button('Search or jump to…').getAttribute('aria-expanded')).toBe('true');
  act(center.markAllRead);
  expect(screen.queryByText('99+')).toBeNull();
});

test('shows the status that others see, and lets the person choose another', async () => {
  const { become } = followNetwork();
  const preference = createStore<PresencePreference>('dnd');
  const setPreference = vi.fn(async (next: PresencePreference) => preference.set(next));
  const control = { ...preference, setPreference };
  renderInShell(<WindowTitleBar person={linus} />, [
    { name: 'presence', provides: [provide(presenceControl, control)] },
  ]);
  fireEvent.click(button('Your status: Do not disturb'));
  const choices = await screen.findAllByRole('menuitemradio');
  expect(choices.map(one => [one.textContent, one.getAttribute('aria-checked')])).toEqual([
    ['Online', 'false'],
    ['Away', 'false'],
    ['Do not disturb', 'true'],
    ['Invisible', 'false'],
  ]);
  fireEvent.click(choices[1]!);
  expect(setPreference).toHaveBeenCalledWith('idle');
  await screen.findByRole('button', { name: 'Your status: Away' });
  become({ state: 'offline', product: 'OFFLINE' });
  button('Your status: Offline');
});

test('speaks up about the connection until it is dismissed or well again', async () => {
  const { become, check } = followNetwork();
  const { container } = renderInShell(<WindowTitleBar person={linus} />);
  const notice = () => container.querySelector('.titlebar-connection-notice')?.getAttribute('data-connection-notice');
  expect(notice()).toBeUndefined();
  // Screen readers leave out a status that comes together with its words.
  const heard = container.querySelector('.shell-connection-heard')!;
  expect(heard.textContent).toBe('');
  become({ state: 'backend_unreachable', product: 'OFFLINE' });
  expect(heard.textContent).not.toBe('');
  expect(notice()).toBe('unreachable');
  become({ state: 'offline', product: 'OFFLINE' });
  expect(notice()).toBe('offline');
  expect(screen.getAllByText('Offline')).toHaveLength(1);
  fireEvent.click(button(/^Offline · /));
  await screen.findByRole('button', { name: 'Retry' });
  expect(check).toHaveBeenCalledOnce();
  fireEvent.click(container.querySelector('.titlebar-connection-notice__dismiss')!);
  become({ state: 'checking' });
  expect(notice()).toBeUndefined();
  become({ state: 'online', product: 'ONLINE' });
  become({ state: 'degraded', product: 'LIMITED' });
  expect(notice()).toBe('limited');
});
