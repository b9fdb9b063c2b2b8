import { fireEvent, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { channelEmojis } from './channelEmojis.ts';
import { EmojiPicker } from './EmojiPicker.tsx';
import { emojiRecents } from './emojiRecents.ts';

beforeEach(() => localStorage.clear());

function open(mode: 'composer' | 'reaction') {
  const onSelect = vi.fn();
  const onClose = vi.fn();
  renderInShell(<EmojiPicker label="Choose emoji" mode={mode} onSelect={onSelect} onClose={onClose} />);
  return { onSelect, onClose };
}
const press = (key: string) => fireEvent.keyDown(document.activeElement!, { key });
const focused = () => document.activeElement?.getAttribute('aria-label');

test('an emoji is found and chosen by keyboard alone', async () => {
  const { onSelect, onClose } = open('composer');
  const field = await screen.findByRole('textbox', { name: 'Search emoji' });
  await waitFor(() => expect(document.activeElement).toBe(field));
  fireEvent.change(field, { target: { value: 'PIZZA' } });
  await screen.findByText('Emoji: 1');
  press('ArrowDown');
  expect(focused()).toBe('pizza');
  fireEvent.click(document.activeElement!);
  expect(onSelect).toHaveBeenCalledExactlyOnceWith('🍕');
  expect(emojiRecents.list()).toMatchObject([{ emoji: '🍕', label: 'pizza' }]);
  press('Escape');
  expect(onClose).toHaveBeenCalledOnce();
});

test('people look for emojis in their own language', async () => {
  renderInShell(
    <I18nProvider locale="de">
      <EmojiPicker label="Emoji" onSelect={vi.fn()} onClose={vi.fn()} />
    </I18nProvider>,
  );
  fireEvent.change(await screen.findByRole('textbox'), { target: { value: 'herz rot' } });
  await screen.findByRole('option', { name: 'red heart' });
});

test('the keys reach every emoji, also those that were not mounted yet', async () => {
  open('composer');
  const tab = await screen.findByRole('tab', { name: 'Recent' });
  tab.focus();
  press('ArrowLeft');
  expect(focused()).toBe('Flags');
  const grid = screen.getByRole('listbox', { name: 'Flags' });
  await waitFor(() => expect(grid.firstElementChild?.getAttribute('aria-label')).toBe('chequered flag'));
  (grid.firstElementChild as HTMLElement).focus();
  press('ArrowDown');
  expect(focused()).toBe(grid.children[8]!.getAttribute('aria-label'));
  press('End');
  expect(focused()).toBe('flag: Zimbabwe');
  press('ArrowDown');
  expect(focused()).toBe('flag: Zimbabwe');
});

test('reactions begin with the few emojis that are used most, in the chosen skin tone', async () => {
  emojiRecents.record('🍕', 'pizza');
  const { onSelect } = open('reaction');
  const quick = await screen.findByRole('toolbar', { name: 'Quick reactions' });
  expect(quick.textContent).toBe('🍕👍❤️😂🔥👀');
  await waitFor(() => expect(focused()).toBe('React with 🍕'));
  press('ArrowRight');
  expect(focused()).toBe('React with 👍');
  press('ArrowLeft');
  press('ArrowLeft');
  expect(focused()).toBe('More emojis');
  fireEvent.click(screen.getByRole('button', { name: 'More emojis' }));
  fireEvent.click(await screen.findByRole('radio', { name: 'Medium dark' }));
  fireEvent.click(await screen.findByRole('option', { name: 'thumbs up' }));
  expect(onSelect).toHaveBeenCalledWith('👍🏾');
});

test('whoever finds only an emoji of a paid channel isn’t told that there is none', async () => {
  const imageUrl = 'https://files.corvela.example/zzyzx.png';
  const ofChannels = { ...channelEmojis.absent, list: async () => [{ id: 'z', name: 'zzyzx', imageUrl }] };
  renderInShell(<EmojiPicker label="Emoji" onSelect={vi.fn()} onClose={vi.fn()} />, [
    { name: 'paid', provides: [provide(channelEmojis, ofChannels)] },
  ]);
  fireEvent.change(await screen.findByRole('textbox'), { target: { value: 'zzyz' } });
  await screen.findByRole('button', { name: /zzyzx/ });
  expect(screen.queryByText('No emoji found.')).toBeNull();
});
