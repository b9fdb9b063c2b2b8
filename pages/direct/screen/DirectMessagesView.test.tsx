import { waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { createStore } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { directConversations } from '../conversations/directConversations.ts';
import { DirectMessagesView } from './DirectMessagesView.tsx';

afterEach(() => void vi.restoreAllMocks());

test('nobody is there for whoever has had no connection for a while', async () => {
  const known = { ...networkStatusService.getSnapshot(), offlineSince: Date.now() - 14_500 };
  vi.spyOn(networkStatusService, 'getSnapshot').mockReturnValue(known);
  const ben = { participantUserId: 'ben', participantName: 'Ben', participantUsername: 'ben' };
  const state = { participantStatus: 'online', acceptanceState: 'accepted', peerAcceptanceState: 'accepted' };
  const conversation = {
    id: 'talk',
    ...ben,
    ...state,
    lastMessagePreview: 'Hello',
    unreadCount: 0,
    updatedAt: '2026-01-01T12:00:00Z',
  };
  const provides = [standIn(directConversations, createStore([conversation]))];
  const { container } = renderInShell(<DirectMessagesView view="directMessages" />, [{ name: 'direct', provides }]);
  const shown = () => container.querySelector('.direct-conversation [data-status]')?.getAttribute('data-status');
  expect(shown()).toBe('online');
  await waitFor(() => expect(shown()).toBe('offline'));
});
