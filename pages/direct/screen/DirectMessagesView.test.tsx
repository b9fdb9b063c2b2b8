import { cleanup, screen, waitFor, within } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { networkStatusService } from '#core/network/networkStatusService.ts';
import { createStore } from '#core/state/store.ts';
import * as responsiveLayout from '#shell/frame/responsiveLayout.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { directConversations } from '../conversations/directConversations.ts';
import { groupConversations } from '../groups/groupConversations.ts';
import { DirectMessagesView } from './DirectMessagesView.tsx';

afterEach(() => void vi.restoreAllMocks());

const conversation = {
  id: 'talk',
  participantUserId: 'ben',
  participantName: 'Ben',
  participantUsername: 'ben',
  participantStatus: 'online',
  acceptanceState: 'accepted',
  peerAcceptanceState: 'accepted',
  lastMessagePreview: 'Hello',
  unreadCount: 0,
  updatedAt: '2026-01-01T12:00:00Z',
};
const conversations = { ...createStore([conversation]), reading: createStore('done' as const) };
const provides = [standIn(directConversations, conversations)];

test('a narrow browser shows the list or one chat of it', () => {
  vi.spyOn(responsiveLayout, 'useResponsiveLayout').mockReturnValue('compact');
  renderInShell(<DirectMessagesView view="directMessages" />, [{ name: 'direct', provides }]);
  screen.getByRole('button', { name: /Ben/ });
  expect(screen.queryByRole('main')).toBeNull();
  cleanup();
  const open = <DirectMessagesView view="directMessages" conversationId="talk" />;
  renderInShell(open, [{ name: 'direct', provides }]);
  within(screen.getByRole('main', { name: 'Ben' })).getByRole('button', { name: 'Direct messages sidebar' });
  expect(screen.queryByRole('region', { name: 'Direct messages sidebar' })).toBeNull();
});

test.each(['desktop', 'compact'] as const)('that groups couldn’t be read is said once: %s', layout => {
  vi.spyOn(responsiveLayout, 'useResponsiveLayout').mockReturnValue(layout);
  const group = {
    id: 'walks',
    name: 'Walks',
    admin: false,
    members: [],
    memberPreview: [{ id: 'ben', name: 'Ben' }],
    memberCount: 2,
    updated_at: '2026-01-01',
    messages: [],
  };
  const state = { isAvailable: true, groups: [group], selected: 'walks', thread: group, readFailed: true };
  const groups = { ...createStore(state), watch: () => () => {}, select: () => {} };
  const features = [{ name: 'direct', provides: [...provides, standIn(groupConversations, groups)] }];
  renderInShell(<DirectMessagesView view="directMessages" groupId="walks" />, features);
  screen.getByRole('main', { name: 'Walks' });
  expect(screen.getAllByRole('button', { name: 'Retry' })).toHaveLength(1);
});

test('nobody is there for whoever has had no connection for a while', async () => {
  const known = { ...networkStatusService.getSnapshot(), offlineSince: Date.now() - 14_500 };
  vi.spyOn(networkStatusService, 'getSnapshot').mockReturnValue(known);
  const { container } = renderInShell(<DirectMessagesView view="directMessages" />, [{ name: 'direct', provides }]);
  const shown = () => container.querySelector('.direct-conversation [data-status]')?.getAttribute('data-status');
  expect(shown()).toBe('online');
  await waitFor(() => expect(shown()).toBe('offline'));
});
