import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { idleVoice } from '../../voiceSnapshot.ts';
import { createVoiceState } from '../state.ts';
import { createTestRoom } from '../testRoom.ts';
import { createPeople } from './people.ts';

test('whoever is back at once with a fresh credential is heard neither going nor coming', () => {
  vi.useFakeTimers();
  const { room, enter, tell } = createTestRoom();
  const state = createVoiceState(createStore(idleVoice));
  state.room = room;
  const chimes = { playJoin: vi.fn(), playLeave: vi.fn() };
  const heard = () => [chimes.playJoin.mock.calls.length, chimes.playLeave.mock.calls.length];
  createPeople({ state, chimes }).follow?.(room);
  const leave = (person: unknown) => tell('participantDisconnected', person as never);

  leave(enter('ben'));
  vi.advanceTimersByTime(1000);
  const ben = enter('ben');
  vi.advanceTimersByTime(10_000);
  expect(heard()).toEqual([1, 0]);
  leave(ben);
  vi.advanceTimersByTime(10_000);
  expect(heard()).toEqual([1, 1]);
  vi.useRealTimers();
});
