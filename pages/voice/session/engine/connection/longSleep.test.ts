import { afterEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { idleVoice } from '../../voiceSnapshot.ts';
import { createVoiceState } from '../state.ts';
import { createTestRoom } from '../testRoom.ts';
import { createLongSleep } from './longSleep.ts';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test.each([
  ['opens their laptop after a moment', 'still in', 0.5, 'resume', 'voice'],
  ['opens their laptop after they may have gone on talking elsewhere', 'out of', 2, 'resume', 'voice'],
  ['has a laptop that wakes up by itself at night', 'out of', 500, 'loss', 'voice'],
  ['sets their clock anew', 'still in', 500, 'nothing', 'voice'],
  ['only watches a stream when they shut their laptop', 'still in', 5, 'resume', 'watch'],
] as const)('whoever %s is %s its room', (_, where, minutes, news, intent) => {
  vi.useFakeTimers();
  let wake = () => {};
  const onResume = (listener: () => void) => {
    wake = listener;
    return () => {};
  };
  vi.stubGlobal('window', { zuvanDesktop: { power: { onResume } } });
  const { room, calls, tell } = createTestRoom();
  const state = createVoiceState(createStore(idleVoice));
  const sleep = createLongSleep(state);
  state.intent = intent;
  sleep.follow?.(room);
  vi.advanceTimersByTime(20 * 60_000);
  vi.setSystemTime(Date.now() + minutes * 60_000);
  vi.advanceTimersByTime(30_000);
  if (news === 'resume') wake();
  else if (news === 'loss') tell('signalReconnecting');
  else vi.advanceTimersByTime(60_000);
  expect(calls.some(([name]) => name === 'disconnect')).toBe(where === 'out of');
  sleep.release?.(room);
});
