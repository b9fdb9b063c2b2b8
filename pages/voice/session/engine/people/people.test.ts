import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { idleVoice } from '../../voiceSnapshot.ts';
import { createVoiceState } from '../state.ts';
import { createTestRoom } from '../testRoom.ts';
import { createPeople } from './people.ts';

test('nobody is heard going or coming who only has a fresh credential, or who was missed while offline', () => {
  vi.useFakeTimers();
  const { room, enter, tell, setState } = createTestRoom();
  setState('connected');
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

  // A client that begins anew takes everybody for gone until it is back.
  const cem = enter('cem');
  setState('reconnecting');
  leave(cem);
  vi.advanceTimersByTime(10_000);
  setState('connected');
  enter('cem');
  vi.advanceTimersByTime(10_000);
  expect(heard()).toEqual([2, 1]);
  vi.useRealTimers();
});
