import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { TestMediaTrack } from '../../../devices/testMediaTrack.ts';
import { createMediaDiagnosticsStore } from '../../../statistics/mediaDiagnostics.ts';
import { encodeScreenQualityMessage, screenQualityTopic } from '../../screenQualityMessage.ts';
import { idleVoice } from '../../voiceSnapshot.ts';
import { createVoiceState } from '../state.ts';
import { createTestRoom } from '../testRoom.ts';
import type { OwnScreen } from './ownScreen.ts';
import { createScreenQualityNews } from './screenQualityNews.ts';
import { createStatisticsLoop } from './statisticsLoop.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Ada talks with Ben, who shares his screen. */
function enter() {
  const state = createVoiceState(createStore(idleVoice));
  const diagnostics = createMediaDiagnosticsStore();
  const own: { current: OwnScreen | undefined } = { current: undefined };
  const room = createTestRoom();
  state.room = room.room;
  room.setState('connected');
  room.own.publish('microphone');
  const ben = room.enter('ben');
  ben.publish('microphone');
  const screen = ben.publish('screen_share');
  const onScreenMeasured = vi.fn(async () => {});
  const focus = { focused: `remote:ben:${screen.trackSid}` };
  const needs = { state, own, focus, diagnostics, getMicrophoneReserve: () => 160_000, onScreenMeasured };
  const loop = createStatisticsLoop(needs);
  const news = createScreenQualityNews(own, diagnostics);
  for (const part of [loop, news]) part.follow?.(room.room);
  void loop.enter?.(room.room);

  /** What is measured in the next second. */
  async function measure() {
    room.calls.length = 0;
    await vi.advanceTimersByTimeAsync(1000);
    return room.calls.map(([name]) => name).filter(name => name.startsWith('measure'));
  }
  function share() {
    const video = new TestMediaTrack('video') as unknown as MediaStreamTrack;
    room.own.publish('screen_share', video);
    const options = { content: 'text', frameRate: 30, includeAudio: false } as const;
    own.current = { room: room.room, video, target: 'auto', options, ladder: null } as OwnScreen;
  }
  return { diagnostics, room, ben, screen, own, loop, news, onScreenMeasured, measure, share };
}

test('a call is measured while somebody looks, and a shared screen always', async () => {
  const ada = enter();
  expect(await ada.measure()).toEqual([]);
  const lookAway = ada.diagnostics.subscribe(() => {});
  expect(await ada.measure()).toEqual(['measure microphone', 'measure microphone', 'measure screen_share']);
  lookAway();
  expect(await ada.measure()).toEqual([]);
  expect(ada.diagnostics.getSnapshot().samples).toEqual([]);
  ada.share();
  expect(await ada.measure()).toEqual(['measure microphone', 'measure screen_share']);
  expect(ada.onScreenMeasured).toHaveBeenCalledTimes(1);
  ada.room.tell('reconnecting');
  expect(await ada.measure()).toEqual([]);
});

test('who shares a screen tells the others what it is, when it changes and when somebody comes', () => {
  const ada = enter();
  const countNews = () => ada.room.calls.filter(([name]) => name === 'data').length;
  ada.news.publishScreenQualityMessage();
  expect(countNews()).toBe(0);
  ada.share();
  ada.news.publishScreenQualityMessage();
  ada.news.publishScreenQualityMessage();
  expect(countNews()).toBe(1);
  const mia = ada.room.enter('mia');
  expect(countNews()).toBe(1);
  ada.room.tell('participantActive', mia);
  expect(countNews()).toBe(2);
});

test('what somebody says of a screen counts if it is theirs, also before its picture is there', async () => {
  const ada = enter();
  const message = {
    v: 1,
    preset: '1080p',
    frameRate: 30,
    captureFrameRate: 30,
    content: 'text',
    systemAudio: 'off',
    width: 1920,
    height: 1080,
    sourceWidth: null,
    sourceHeight: null,
  } as const;
  const hear = (trackSid: string) =>
    ada.room.tell('dataReceived', encodeScreenQualityMessage({ ...message, trackSid }), ada.ben, 0, screenQualityTopic);
  hear('TR_of_somebody_else');
  expect(ada.diagnostics.getSnapshot().shares).toEqual({});
  hear(ada.screen.trackSid);
  await ada.measure();
  expect(ada.diagnostics.getSnapshot().shares).toMatchObject({
    [`remote:ben:${ada.screen.trackSid}`]: { publisher: { width: 1920 } },
  });
});
