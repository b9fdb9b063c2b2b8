import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { notificationPermission, offerNotifications } from '../inbox/notificationPermission.ts';
import { notificationPermissionOnboardingStore } from '../inbox/notificationPermissionOnboarding.ts';
import { NotificationPermissionPrompt } from './NotificationPermissionPrompt.tsx';

beforeEach(() => localStorage.clear());

test('asks once on a device, and keeps what came of it', async () => {
  const request = vi.fn(async () => 'granted');
  const getStatus = () => ({ supported: true, permission: 'default' });
  const provides = [provide(notificationPermission, { getStatus, request })];
  const { shell } = renderInShell(<NotificationPermissionPrompt />, [{ name: 'native', provides }]);
  act(() => offerNotifications(shell, 'first_message_sent'));
  screen.getByRole('dialog', { name: 'Turn on desktop notifications?' });
  fireEvent.click(screen.getByRole('button', { name: 'Allow notifications' }));
  await waitFor(() => expect(notificationPermissionOnboardingStore.getState().lastPermission).toBe('granted'));
  expect(request).toHaveBeenCalledOnce();
  act(() => offerNotifications(shell, 'community_created'));
  expect(screen.queryByRole('dialog')).toBeNull();
});
