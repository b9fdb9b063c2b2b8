import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { controlNetwork } from '#core/network/controlNetwork.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { channelEmojiPictures } from './channelEmojiPictures.ts';
import { type ChannelEmoji, channelEmojis, channelEmojiToken } from './channelEmojis.ts';
import { EmojiText } from './EmojiText.tsx';
import { reportChannelEmojis } from './reportChannelEmojis.ts';

const wave = '3f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a51';
const secret = '3f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a52';
const unknown = '3f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a53';
const known: readonly ChannelEmoji[] = [
  { id: wave, name: 'wave', imageUrl: 'data:image/png;base64,AA==' },
  { id: secret, name: 'secret' },
];

test('emojis of paid channels are pictures, names for those who may not see them, and never ids', async () => {
  const text = `Hi ${[wave, secret, unknown].map(channelEmojiToken).join('')} all`;
  const find = vi.fn(async () => known);
  const report = vi.fn(async () => {});
  const emojis = { list: find, find, title: () => '', report, reportVerb: () => 'Report emoji' };
  const features = [{ name: 'creator', provides: [provide(channelEmojis, emojis)] }];
  const { container, shell } = renderInShell(<EmojiText text={text} />, features);
  expect(await screen.findByRole('img', { name: ':wave:' })).toHaveProperty('src', known[0]!.imageUrl);
  expect(find.mock.calls).toEqual([[[wave, secret, unknown]]]);
  expect(container.textContent).toBe('Hi :secret:◌ all');
  // The next text with it needn't ask again.
  await act(async () => shell.use(channelEmojiPictures).look(secret));
  expect(find).toHaveBeenCalledOnce();

  const items = reportChannelEmojis(shell, `${text} ${channelEmojiToken(wave)}`);
  expect(items.map(({ detail }) => detail)).toEqual([':wave:', ':secret:']);
  items[0]!.onSelect();
  expect(report).toHaveBeenCalledWith(wave);
});

test('an emoji that somebody meets without a connection becomes a picture once they are back', async () => {
  const network = controlNetwork();
  const find = vi.fn(async () => known).mockResolvedValueOnce([]);
  const emojis = { list: find, find, title: () => '', report: async () => {}, reportVerb: () => '' };
  const features = [{ name: 'creator', provides: [provide(channelEmojis, emojis)] }];
  renderInShell(<EmojiText text={channelEmojiToken(wave)} />, features);
  await screen.findByText('◌');
  network({ state: 'offline' });
  network({ state: 'online' });
  await screen.findByRole('img', { name: ':wave:' });
});
