import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { channelEmojiToken } from './channelEmojis.ts';
import { EmojiText } from './EmojiText.tsx';

const wave = '3f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a51';
const secret = '3f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a52';
const unknown = '3f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a53';
const known = new Map<string, { name: string; imageUrl?: string }>([
  [wave, { name: 'wave', imageUrl: 'data:image/png;base64,AA==' }],
  [secret, { name: 'secret' }],
]);

test('emojis of paid channels are pictures, names for those who may not see them, and never ids', () => {
  const text = `Hi ${[wave, secret, unknown].map(channelEmojiToken).join('')} all`;
  const { container } = render(<EmojiText text={text} findChannelEmoji={id => known.get(id)} />);
  expect(screen.getByRole<HTMLImageElement>('img', { name: ':wave:' }).src).toBe(known.get(wave)!.imageUrl);
  expect(container.textContent).toBe('Hi :secret:◌ all');
});
