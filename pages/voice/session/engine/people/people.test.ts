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

test('everybody keeps their place while a fresh credential takes somebody out of the room for a moment', () => {
  vi.useFakeTimers();
  const state = createVoiceState(createStore(idleVoice));
  const people = createPeople({ state, chimes: { playJoin: vi.fn(), playLeave: vi.fn() } });
  const shown = () => state.getSnapshot().participants.map(({ identity }) => identity);
  function arrive(...others: string[]) {
    const test = createTestRoom();
    test.setState('connected');
    state.room = test.room;
    people.follow?.(test.room);
    const found = others.map(test.enter);
    void people.enter?.(test.room);
    return { ...test, found };
  }
  const { room, enter, tell, found } = arrive('ben', 'cem');
  const leave = (person: (typeof found)[number]) => {
    room.remoteParticipants.delete(person.identity);
    // The client takes what they sent out of the room before it says that they are gone.
    tell('trackUnpublished', {}, person);
    tell('participantDisconnected', person);
  };
  leave(found[0]!);
  expect(shown()).toEqual(['ada', 'ben', 'cem']);
  vi.advanceTimersByTime(1000);
  const ben = enter('ben');
  vi.advanceTimersByTime(10_000);
  expect(shown()).toEqual(['ada', 'ben', 'cem']);
  leave(ben);
  vi.advanceTimersByTime(1500);
  expect(shown()).toEqual(['ada', 'cem']);

  // The person's own credential: meanwhile Cem leaves for good and Dora comes.
  enter('ben');
  state.isEntering = true;
  state.publish({ status: 'reconnecting' });
  people.release?.(room);
  expect(shown()).toEqual(['ada', 'cem', 'ben']);
  arrive('dora', 'ben');
  expect(shown()).toEqual(['ada', 'ben', 'dora']);
  state.isEntering = false;
  people.release?.(room);
  expect(shown()).toEqual([]);
  vi.useRealTimers();
});

test('whoever comes in sees how well the others are connected, also if the client heard it before it was connected', () => {
  const state = createVoiceState(createStore(idleVoice));
  const { room, own, enter } = createTestRoom();
  state.room = room;
  own.connectionQuality = 'good';
  enter('ben').connectionQuality = 'lost';
  void createPeople({ state, chimes: { playJoin: vi.fn(), playLeave: vi.fn() } }).enter?.(room);
  const { connectionQuality, participants } = state.getSnapshot();
  expect([connectionQuality, ...participants.map(person => person.connectionQuality)]).toEqual([
    'good',
    'good',
    'poor',
  ]);
});
