import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { idleVoice } from '../../voiceSnapshot.ts';
import { createVoiceState } from '../state.ts';
import { createTestRoom } from '../testRoom.ts';
import { createTextStreams } from './textStreams.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const writer = `zuvan-live-captions:${'a'.repeat(36)}`;

/** Answers what listeners hear of a stream that somebody sends. A number is a pause, and undefined one without end. */
async function receive(topic: string, identity: string, chunks: (string | number | undefined)[], attributes = {}) {
  const state = createVoiceState(createStore(idleVoice));
  const { room, tell } = createTestRoom();
  state.room = room;
  const streams = createTextStreams(state);
  streams.follow?.(room);
  const heard: unknown[] = [];
  streams.subscribeLiveCaptions(({ payload }) => heard.push(payload));
  streams.subscribeTranscriptions(segment => heard.push(segment));
  async function* read() {
    for (const chunk of chunks) {
      if (typeof chunk === 'string') yield chunk;
      else await new Promise(done => chunk && setTimeout(done, chunk));
    }
  }
  const reader = Object.assign(read(), { info: { attributes } });
  tell(`text ${topic}` as never, reader, { identity });
  await vi.advanceTimersByTimeAsync(10_000);
  return heard;
}
const captions = 'zuvan.live.captions.v1';
const transcriptions = 'lk.transcription';

test.each([
  ['the caption service', writer, ['{"text":', '"Hello"}'], [{ text: 'Hello' }]],
  ['somebody who pretends to be it', 'ada', ['{"text":"Hello"}'], []],
  ['a service that goes on and on', writer, Array(70).fill('x'.repeat(1000)), []],
  ['a service that takes too long', writer, ['{"text":', 2000, 2000, '"Hello"}'], []],
  ['a service that falls silent in the middle', writer, ['{"text":', undefined], []],
])('captions of %s', async (_who, identity, chunks, heard) => {
  expect(await receive(captions, identity, chunks)).toEqual(heard);
});

test('what people said arrives with who said it, and nothing of silence or floods', async () => {
  const attributes = { 'lk.segment_id': 'one', 'lk.transcription_final': 'true' };
  const [segment] = await receive(transcriptions, 'ben', [' Hello', 4000, ' there '], attributes);
  expect(segment).toMatchObject({ id: 'ben one', speakerIdentity: 'ben', text: 'Hello there', isFinal: true });
  expect(await receive(transcriptions, 'ada', ['Hi'], attributes)).toMatchObject([{ id: 'ada one' }]);
  expect(await receive(transcriptions, 'ben', ['  '])).toEqual([]);
  expect(await receive(transcriptions, 'ben', Array(70).fill('x'.repeat(1000)))).toEqual([]);
});
