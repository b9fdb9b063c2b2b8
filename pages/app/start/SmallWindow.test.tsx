import { render, screen } from '@testing-library/react';
import { test, vi } from 'vitest';
import { channelEmojiToken } from '#chat/emoji/channelEmojis.ts';
import { EmojiText } from '#chat/emoji/EmojiText.tsx';
import * as companion from '#companion/window/CompanionApp.tsx';
import { channel_emojis } from '#local/backend/modules/creator/channelEmojis.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { SmallWindow } from './SmallWindow.tsx';

const world = openSmallWorld({ signedIn: 'ben' });

test('small windows know the emojis that creators give to their supporters', async () => {
  const [id, publisher_id] = [crypto.randomUUID(), smallPeople.ada.id];
  const path = `${publisher_id}/${id}.webp`;
  world.db(channel_emojis).insert({ id, publisher_id, name: 'wave', tier: 1, path, state: 'approved' });
  const window = vi.spyOn(companion, 'CompanionApp').mockReturnValue(<p>There</p>);
  render(<SmallWindow />);
  const [{ features }] = window.mock.lastCall!;
  window.mockRestore();
  renderInShell(<EmojiText text={channelEmojiToken(id)} />, [...features]);
  await screen.findByText(':wave:');
});
