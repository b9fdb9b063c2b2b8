import { expect, test } from 'vitest';
import { answerShortcut } from './answerShortcut.ts';

test.each([
  ['muteToggle', { isGaming: false, isTalking: true }, 'voice: mute'],
  ['muteToggle', { isGaming: true, isTalking: true }, 'voice: mute'],
  ['muteToggle', { isGaming: false, isTalking: false }, 'all: mute-toggle'],
  ['quickReply', { isGaming: false, isTalking: true }, 'all: quick-reply'],
  ['quickReply', { isGaming: true, isTalking: true }, 'overlay: gaming-quick-reply'],
  ['toggleMode', { isGaming: true, isTalking: true }, 'toggled'],
] as const)('%s with %j reaches %s, and nobody else', (name, { isGaming, isTalking }, answer) => {
  const heard: string[] = [];
  const press = answerShortcut({
    isGaming: () => isGaming,
    toggleMode: () => heard.push('toggled'),
    controlVoice: action => isTalking && heard.push(`voice: ${action}`) > 0,
    tellAll: topic => heard.push(`all: ${topic}`),
    tellOverlay: topic => heard.push(`overlay: ${topic}`),
  });
  press(name);
  expect(heard).toEqual([answer]);
});
