import { act, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { sampleMessage } from '#chat/history/sampleMessage.ts';
import { createStore } from '#core/state/store.ts';
import { type PastMembers, pastMembers } from '#people/members/pastMembers.ts';
import { toStranger } from '#people/records/toStranger.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { directMessages } from '../../messages/directMessages.ts';
import { groupPlace } from '../../messages/directPlace.ts';
import { GroupChatPanel } from './GroupChatPanel.tsx';

test('what somebody said in a group keeps their name when they have left', async () => {
  const people = createStore<ReturnType<PastMembers['getSnapshot']>>(new Map());
  const ben = toStranger('ben', { displayName: 'Ben', username: 'ben' });
  const look = async (ids: readonly string[]) => people.set(new Map(ids.map(id => [id, id === 'ben' ? ben : null])));
  const said = { id: 'm', author_id: 'ben', created_at: '2026-01-01T12:00:00Z', body: 'Bring boots' };
  const group = { id: 'walks', name: 'Walks', admin: false, members: [], messages: [said] };
  const { shell } = renderInShell(<GroupChatPanel group={group} areDetailsOpen={false} onToggleDetails={() => {}} />, [
    { name: 'people', provides: [provide(pastMembers, { ...people, look })] },
  ]);
  const page = { messages: [sampleMessage(1, { authorId: 'ben', body: said.body })], hasOlder: false, hasNewer: false };
  act(() => shell.use(directMessages).replaceChannelMessages(groupPlace('walks'), page, { joins: true }));
  await screen.findByText('Ben');
});

test('what somebody says in a group doesn’t show to whom has blocked them', async () => {
  const group = { id: 'walks', name: 'Walks', admin: false, members: [{ id: 'ben', name: 'Ben' }], messages: [] };
  const blocking = { name: 'blocking', provides: [provide(blockedUserIds, createStore(['ben']))] };
  const { shell } = renderInShell(
    <GroupChatPanel group={group as never} areDetailsOpen={false} onToggleDetails={() => {}} />,
    [blocking],
  );
  const messages = ['ben', 'dora'].map((authorId, at) => sampleMessage(at + 1, { authorId, body: `I am ${authorId}` }));
  const page = { messages, hasOlder: false, hasNewer: false };
  act(() => shell.use(directMessages).replaceChannelMessages(groupPlace('walks'), page, { joins: true }));
  await screen.findByText('I am dora');
  expect(screen.queryByText('I am ben')).toBeNull();
  screen.getByText('Blocked user message');
});

test('among what others wrote in a group, the newest that somebody has read says so', async () => {
  const messages = [1, 2, 3].map(number => sampleMessage(number, { authorId: 'ben' }));
  const members = [{ id: 'ben', name: 'Ben' }];
  const group = { id: 'walks', name: 'Walks', admin: false, members, messages: [], lastReadMessageId: messages[1]!.id };
  const { shell } = renderInShell(
    <GroupChatPanel group={group as never} areDetailsOpen={false} onToggleDetails={() => {}} />,
  );
  const page = { messages, hasOlder: false, hasNewer: false };
  act(() => shell.use(directMessages).replaceChannelMessages(groupPlace('walks'), page, { joins: true }));
  const said = await screen.findByText(/Read by you/);
  expect(said.closest<HTMLElement>('[data-message-id]')?.dataset.messageId).toBe(messages[1]!.id);
});
