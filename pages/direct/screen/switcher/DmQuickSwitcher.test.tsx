import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { directConversations } from '../../conversations/directConversations.ts';
import type { DirectConversation } from '../../records/directConversation.ts';
import { DmQuickSwitcher } from './DmQuickSwitcher.tsx';

const chatWith = (name: string, updatedAt: string) =>
  ({
    id: name,
    participantUserId: name,
    participantName: name,
    participantUsername: name,
    updatedAt,
    participantStatus: 'online',
    acceptanceState: 'accepted',
    lastMessagePreview: '',
    unreadCount: 0,
  }) as DirectConversation;

test('Enter looks everywhere for what no chat is called', async () => {
  const onClose = vi.fn();
  const { shell } = renderInShell(<DmQuickSwitcher onClose={onClose} />);
  const field = await screen.findByRole('combobox');
  fireEvent.change(field, { target: { value: 'kitchen' } });
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(onClose).toHaveBeenCalledOnce();
  expect(shell.overlays.getSnapshot()).toMatchObject({ isPaletteOpen: true, paletteQuery: 'kitchen' });
});

test('the marked chat stays marked when a message brings another one to the top', async () => {
  const [ada, ben, cem] = ['Ada', 'Ben', 'Cem'].map((name, at) => chatWith(name, `2026-01-0${3 - at}`));
  const chats = createStore([ada!, ben!, cem!]);
  renderInShell(<DmQuickSwitcher onClose={() => {}} />, [
    { name: 'direct', provides: [standIn(directConversations, chats)] },
  ]);
  const expectMarked = (name: RegExp) => screen.getByRole('option', { name, selected: true });
  const field = await screen.findByRole('combobox');
  expectMarked(/Ada/);
  act(() => chats.set([ada!, ben!, { ...cem!, updatedAt: '2026-01-04' }]));
  expectMarked(/Ada/);
  fireEvent.keyDown(field, { key: 'ArrowDown' });
  expectMarked(/Ben/);
  act(() => chats.set([ada!, cem!]));
  expect(screen.queryByRole('option', { selected: true })).toBeNull();
});
