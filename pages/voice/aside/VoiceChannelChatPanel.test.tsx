import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { messageStore } from '#chat/history/messageStore.ts';
import { sampleMessage } from '#chat/history/sampleMessage.ts';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleChannel, sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { VoiceChannelChatPanel } from './VoiceChannelChatPanel.tsx';

test('what others write beside a room is read aloud as it arrives', () => {
  const ariaNotify = vi.fn();
  Object.assign(document, { ariaNotify });
  const channel = sampleChannel('hall', { type: 'voice' });
  const community = sampleCommunity();
  const { shell } = renderInShell(<VoiceChannelChatPanel community={community} channel={channel} />);
  const say = (number: number, authorId: string) =>
    sampleMessage(number, { channelId: 'hall', authorId, createdAt: new Date().toISOString() });
  const place = { communityId: community.id, channelId: 'hall' };
  const show = (...messages: ReturnType<typeof say>[]) =>
    act(() =>
      shell
        .use(messageStore)
        .replaceChannelMessages(place, { messages, hasOlder: false, hasNewer: false }, { joins: true }),
    );
  act(() => shell.use(communityStore).addCommunity(community));
  const first = say(1, 'ada');
  show(first);
  show(first, say(2, 'linus'), say(3, 'ada'));
  expect(ariaNotify.mock.calls).toEqual([['ada: Message 3']]);
});

test('nobody reads that there are no messages beside a room before that is known', () => {
  const channel = sampleChannel('hall', { type: 'voice' });
  const community = sampleCommunity();
  const { shell } = renderInShell(<VoiceChannelChatPanel community={community} channel={channel} />);
  const place = { communityId: community.id, channelId: 'hall' };
  act(() => shell.use(communityStore).addCommunity(community));
  expect(screen.queryByText('No messages yet')).toBeNull();
  const nothing = { messages: [], hasOlder: false, hasNewer: false };
  act(() => shell.use(messageStore).replaceChannelMessages(place, nothing, { joins: false }));
  screen.getByText('No messages yet');
});

test('whoever has muted themselves and writes on does so beside the room, and presses nothing again', () => {
  const panel = (
    <VoiceChannelChatPanel community={sampleCommunity()} channel={sampleChannel('hall', { type: 'voice' })} />
  );
  renderInShell(
    <>
      <button type="button">Mute</button>
      {panel}
    </>,
  );
  const mute = screen.getByRole('button', { name: 'Mute' });
  mute.focus();
  fireEvent.keyDown(mute, { key: 'b' });
  expect(document.activeElement).toBe(screen.getByRole('textbox'));
});
