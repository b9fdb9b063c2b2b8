import { fireEvent } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { GamingVoiceControl } from '#contract/exchanges/gamingExchanges.ts';
import { createStore } from '#core/state/store.ts';
import { forgetQuickLock, quickLock } from '#shell/gates/quickLock.ts';
import { provide } from '#shell/kernel/service.ts';
import { followWindowKeys, voiceKeys } from '#shell/keyboard/windowKeys.ts';
import { createShell } from '#shell/start/createShell.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { idleVoice } from '#voice/session/voiceSnapshot.ts';
import { ownVoice } from './voiceOwner.ts';

const muteKey = { key: 'M', code: 'KeyM', ctrlKey: true, shiftKey: true };
const toggleMute = vi.fn();
const publishGamingVoice = vi.fn(async () => true);
let lock: () => void;
let voice: ReturnType<typeof createStore<typeof idleVoice>>;
let pressInHost: (action: GamingVoiceControl) => void;
let stops: (() => void)[];

beforeEach(() => {
  vi.useFakeTimers();
  voice = createStore(idleVoice);
  const session = { ...voice, service: undefined, open: vi.fn(), start: () => async () => {} };
  const provides = [provide(voiceSession, session), provide(voiceKeys, { toggleMute, toggleDeafen() {} })];
  const shell = createShell({ features: [{ name: 'voice', provides }], userId: 'ada', report: () => {} });
  lock = shell.use(quickLock).lock;
  const onGamingVoiceControl = (listener: typeof pressInHost) => {
    pressInHost = listener;
    return () => {};
  };
  stops = [ownVoice(shell, { publishGamingVoice, onGamingVoiceControl }), followWindowKeys(shell)];
});

afterEach(() => {
  for (const stop of stops) stop();
  vi.useRealTimers();
  vi.clearAllMocks();
});

test('one press changes the microphone once, whether the host hears of it, the page, or both', () => {
  const presses = [
    () => pressInHost('mute'),
    () => fireEvent.keyDown(window, muteKey),
    () => [pressInHost('mute'), fireEvent.keyDown(window, muteKey)],
    () => [fireEvent.keyDown(window, muteKey), pressInHost('mute')],
  ];
  presses.forEach((press, index) => {
    vi.advanceTimersByTime(1000);
    press();
    expect(toggleMute).toHaveBeenCalledTimes(index + 1);
  });
});

test('the host knows of a room that the person is in, and hears nothing when somebody speaks', () => {
  const room = { communityId: 'repair-cafe', channelId: 'bench', channelName: 'Bench' };
  voice.set({ ...idleVoice, status: 'connected', roomContext: room });
  voice.update(state => ({ ...state, participants: [] }));
  expect(publishGamingVoice.mock.calls).toEqual([
    [{ status: 'connected', muted: false, deafened: false, roomContext: room }],
  ]);
  voice.set(idleVoice);
  expect(publishGamingVoice).toHaveBeenLastCalledWith(null);
});

test.each([
  ['can still mute the microphone, and turn it on again, of somebody who was heard there', false, 'garden', 2],
  ['turns on no microphone that was muted before', true, 'garden', 0],
  ['turns on no microphone in another room, into which somebody was let meanwhile', false, 'meeting', 1],
])('beside a locked window a key %s', (_, muted, roomName, times) => {
  voice.set({ ...idleVoice, status: 'connected', roomName: 'garden', muted });
  lock();
  pressInHost('mute');
  voice.set({ ...idleVoice, status: 'connected', roomName, muted: true });
  pressInHost('mute');
  expect(toggleMute).toHaveBeenCalledTimes(times);
  forgetQuickLock();
});
