import { screen } from '@testing-library/react';
import { test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { friendService } from '#people/relations/friendService.ts';
import { noFriends } from '#people/relations/friendState.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { DirectConversation } from '../../records/directConversation.ts';
import { ConversationDetails } from './ConversationDetails.tsx';

const conversation = {
  id: 'chat',
  participantUserId: 'ben',
  participantName: 'Ben',
  participantUsername: 'ben',
  participantStatus: 'online',
  acceptanceState: 'pending',
} as DirectConversation;

const person = { id: 'one', userId: 'ben' };
test.each([
  ['strangers', {}, 'Add friend'],
  ['whoever has asked', { requests: [{ ...person, direction: 'outgoing' }] }, 'Request sent'],
  ['whoever is asked', { requests: [{ ...person, direction: 'incoming' }] }, 'Accept'],
  ['friends', { friends: [person] }, 'Friends'],
])('beside a chat %s see how they stand to each other', async (_, state, words) => {
  const provides = [provide(friendService, createStore({ ...noFriends, ...state }) as never)];
  renderInShell(<ConversationDetails conversation={conversation} onClose={() => {}} />, [{ name: 'people', provides }]);
  await screen.findByText(words);
});
