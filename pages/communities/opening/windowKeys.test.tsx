import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { provide } from '#shell/kernel/service.ts';
import { feature } from '#shell/keyboard/keyboard.feature.ts';
import { voiceKeys } from '#shell/keyboard/windowKeys.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { feature as panes } from '../frame/frame.feature.ts';
import { communityStore } from '../joined/communityStore.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';

const toggleMute = vi.fn();
const provides = [provide(voiceKeys, { toggleMute, toggleDeafen() {} })];

function open() {
  const content = (
    <>
      <input aria-label="Message" />
      <div role="dialog">
        <button type="button">Save</button>
      </div>
    </>
  );
  const { shell } = renderInShell(content, [feature, panes, { name: 'voice', provides }], 'linus');
  shell.use(communityStore).addCommunity(sampleCommunity());
  const channel = () => shell.use(communityStore).selection.getSnapshot().channel.id;
  return { shell, channel };
}
const press = (target: Element, key: string, keys: object) => fireEvent.keyDown(target, { key, ...keys });

test('shortcuts work in text fields unless they could write there', async () => {
  const { shell, channel } = open();
  const field = screen.getByLabelText('Message');
  await shell.navigation.open('community');
  press(field, 'ArrowDown', { altKey: true });
  expect(channel()).toBe('welcome');
  press(field, 'M', { ctrlKey: true, shiftKey: true });
  expect(toggleMute).toHaveBeenCalledOnce();
  press(field, 'k', { ctrlKey: true });
  expect(shell.overlays.getSnapshot().isPaletteOpen).toBe(true);
  await shell.stop();
});

test('the arrows lead through the channels that are being shown, and nowhere from a dialog', async () => {
  const { shell, channel } = open();
  press(document.body, 'ArrowDown', { altKey: true });
  expect(channel()).toBe('welcome');
  await shell.navigation.open('community');
  press(screen.getByRole('button'), 'ArrowDown', { altKey: true });
  expect(channel()).toBe('welcome');
  press(document.body, 'ArrowDown', { altKey: true });
  expect(channel()).toBe('stars');
  await shell.stop();
});

test('the arrows lead on from a message that nobody has begun, which takes them for its own otherwise', async () => {
  const { shell, channel } = open();
  await shell.navigation.open('community');
  const message = document.body.appendChild(document.createElement('textarea'));
  const heard = vi.fn();
  message.addEventListener('keydown', heard);
  press(message, 'ArrowDown', { altKey: true });
  expect([channel(), heard.mock.calls.length]).toEqual(['stars', 0]);
  message.value = 'Hello';
  press(message, 'ArrowUp', { altKey: true });
  expect([channel(), heard.mock.calls.length]).toEqual(['stars', 1]);
  message.remove();
  await shell.stop();
});

test('a key that somebody has answered is left alone', async () => {
  const { shell } = open();
  screen.getByLabelText('Message').addEventListener('keydown', event => event.preventDefault());
  press(screen.getByLabelText('Message'), 'k', { ctrlKey: true });
  expect(shell.overlays.getSnapshot().isPaletteOpen).toBe(false);
  await shell.stop();
});
