import { expect, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { idleVoice } from '../../voiceSnapshot.ts';
import { createVoiceState } from '../state.ts';
import { createTestRoom } from '../testRoom.ts';
import { createScreenFocus } from './screenFocus.ts';

test('a screen comes small only while nobody sees it large, also one that is shared meanwhile', () => {
  const state = createVoiceState(createStore(idleVoice));
  const { room, calls, enter, setState, tell } = createTestRoom();
  state.room = room;
  setState('connected');
  const focus = createScreenFocus(state);
  focus.follow?.(room);
  const endSmall = focus.receiveScreen('small');
  const ben = enter('ben');
  ben.publish('screen_share');
  tell('trackPublished', undefined as never, undefined as never);
  const received = () => calls.findLast(([name]) => name === 'receive screen_share')?.[1];
  expect(received()).toBe(0);
  const endFull = focus.receiveScreen('full');
  expect(received()).toBe(2);
  endFull();
  expect(received()).toBe(0);
  endSmall();
  expect(received()).toBe(2);
});

test('of two screens one is received, and people know of the other and can choose it', () => {
  const state = createVoiceState(createStore(idleVoice));
  const { room, enter, setState } = createTestRoom();
  state.room = room;
  setState('connected');
  const focus = createScreenFocus(state);
  for (const name of ['ben', 'cem']) enter(name).publish('screen_share');
  focus.enter?.(room);
  const waiting = () => state.getSnapshot().waitingScreens.map(({ participantIdentity }) => participantIdentity);
  expect(waiting()).toEqual(['ben']);
  focus.setFocusedScreenShare(state.getSnapshot().waitingScreens[0]!.id);
  expect(waiting()).toEqual(['cem']);
  focus.release?.(room);
  expect(waiting()).toEqual([]);
});
