import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { idleVoice } from '../../voiceSnapshot.ts';
import { createVoiceState } from '../state.ts';
import { createTestRoom } from '../testRoom.ts';
import { createConnectionStatus } from './connectionStatus.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test.each([
  ['nothing of one that is over at once', 1000, 'connected'],
  ['of one that lasts, before the client gives its connection up', 4000, 'reconnecting'],
])('people read of an interruption %s', (_, lasting, status) => {
  const state = createVoiceState(createStore({ ...idleVoice, status: 'connected' as const }));
  const { room, tell } = createTestRoom();
  state.room = room;
  const chimes = { prime() {}, playJoin() {}, playLeave() {} };
  createConnectionStatus({ state, chimes: chimes as never, onEnded() {} }).follow?.(room);

  tell('signalReconnecting');
  vi.advanceTimersByTime(lasting);
  expect(state.getSnapshot().status).toBe(status);
  tell('reconnected');
  vi.advanceTimersByTime(10_000);
  expect(state.getSnapshot().status).toBe('connected');
});
