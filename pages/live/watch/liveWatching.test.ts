import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { VoiceJoinRequest } from '#voice/session/voiceRequests.ts';
import type { VoiceSession } from '#voice/session/voiceSession.ts';
import { idleVoice, type VoiceMediaTrack, type VoiceSessionSnapshot } from '#voice/session/voiceSnapshot.ts';
import type { LiveShareSession } from '../shares/liveShare.ts';
import type { LiveAdmission } from './liveAdmission.ts';
import { createLiveWatching } from './liveWatching.ts';

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('document', Object.assign(new EventTarget(), { hidden: false }));
  vi.stubGlobal('window', new EventTarget());
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const [first, second] = [1, 2].map(digit => `3f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a5${digit}`) as [string, string];
const roomOf = (id: string) => `room ${id.at(-1)}`;
const screens = [{ id: 'screen', isLocal: false, participantIdentity: 'ben' } as VoiceMediaTrack];
const inRoom = (roomName: string, changes: Partial<VoiceSessionSnapshot> = {}): VoiceSessionSnapshot => ({
  ...idleVoice,
  status: 'connected',
  roomName,
  screenShares: screens,
  ...changes,
});
const admitted: LiveAdmission = { state: 'ADMITTED', viewerCount: 3 };
const entry = { priorityClass: 'FREE', position: 1, estimatedWaitSeconds: null, reservedSeat: false } as const;
const queued: LiveAdmission = { state: 'QUEUED', queue: entry, reservedSeatState: 'FULL' };

/** A backend and a voice session that write down what they are asked for. */
function arrange(before: VoiceSessionSnapshot = idleVoice) {
  const calls: string[] = [];
  const voice = createStore(before);
  const answers = {
    session: { ok: true, data: { status: 'live' } } as ServiceResult<Partial<LiveShareSession>>,
    admission: admitted,
    heartbeat: { ok: true, data: 4 } as ServiceResult<number> | Promise<never>,
    mayLeave: true,
  };
  const service = {
    async join({ roomName = '' }: VoiceJoinRequest) {
      calls.push(`join ${roomName}`);
      voice.set(inRoom(roomName, { roomContext: { communityId: '', channelId: '', isWatching: true } }));
      return { ok: true, data: voice.getSnapshot() };
    },
    async leave() {
      calls.push(`leave ${voice.getSnapshot().roomName}`);
      voice.set(idleVoice);
    },
    setStreamVolume: (stream: { volume: number; onlyScreenOf?: string } | null) =>
      void calls.push(stream ? `volume ${stream.volume} ${stream.onlyScreenOf ?? 'all'}` : 'volume as before'),
  };
  const ask = (name: string) => async (id: string) => {
    calls.push(`${name} ${id.at(-1)}`);
    return { ok: true, data: answers.admission } as const;
  };
  const watch = createLiveWatching({
    voice: { ...voice, open: async () => service } as unknown as VoiceSession,
    admission: { join: ask('ask'), read: ask('ask again'), leave: ask('leave line') },
    shares: {
      async getVisibleLiveShareById(id) {
        const { session } = answers;
        if (!session.ok) return session;
        const share = { id, livekitRoomName: roomOf(id), broadcasterUserId: 'ben', ...session.data };
        return { ok: true, data: share as LiveShareSession };
      },
      subscribeToLiveShareSession: () => () => {},
      heartbeatViewer: async () => answers.heartbeat,
      async leaveAsViewer(id) {
        calls.push(`give back ${id.at(-1)}`);
        return { ok: true, data: 0 };
      },
    },
  });
  const host = {
    async leaveOtherRoom() {
      calls.push('question');
      if (answers.mayLeave) voice.set(idleVoice);
      return answers.mayLeave;
    },
    onStay: () => void calls.push('stay'),
  };
  const pass = async (milliseconds = 0) => {
    await vi.advanceTimersByTimeAsync(milliseconds);
    return calls.splice(0);
  };
  return { watch: (id: string) => watch(id, host), pass, answers, voice };
}

test('a stream begins silent, and is left before the next one begins', async () => {
  const { watch, pass } = arrange();
  const one = watch(first);
  const stop = one.start();
  expect(one.getSnapshot().phase).toBe('loading');
  expect(await pass()).toEqual(['ask 1', 'volume 0 all', 'join room 1', 'volume 0 all']);
  expect(one.getSnapshot()).toMatchObject({ phase: 'live', screen: screens[0], session: { viewerCount: 3 } });
  one.setVolume(0.5);
  stop();
  watch(second.toUpperCase()).start();
  expect(await pass()).toEqual([
    'volume 0.5 all',
    'volume as before',
    'leave room 1',
    'give back 1',
    'ask 2',
    'volume 0 all',
    'join room 2',
    'volume 0 all',
  ]);
});

test('whoever talks elsewhere is asked first, and nothing happens to their call when they stay', async () => {
  const { watch, pass, answers, voice } = arrange(inRoom('a call', { canSpeak: true }));
  answers.mayLeave = false;
  const one = watch(first);
  one.start();
  expect(await pass(60_000)).toEqual(['question', 'stay']);
  expect(voice.getSnapshot().roomName).toBe('a call');
  answers.mayLeave = true;
  one.retry();
  expect(await pass()).toEqual(['question', 'ask 1', 'volume 0 all', 'join room 1', 'volume 0 all']);
});

test('whoever goes is out at once, also while an answer is missing, and may come back to talk', async () => {
  const { watch, pass, answers, voice } = arrange();
  const stop = watch(first).start();
  await pass();
  answers.heartbeat = new Promise<never>(() => {});
  await pass(20_000);
  stop();
  expect(await pass()).toEqual(['volume as before', 'leave room 1', 'give back 1']);

  answers.heartbeat = { ok: true, data: 4 };
  const stopAgain = watch(first).start();
  await pass();
  voice.set({ ...voice.getSnapshot(), status: 'requesting_token', roomContext: { communityId: '', channelId: '' } });
  stopAgain();
  expect(await pass()).toEqual(['volume as before', 'give back 1']);
});

test('somebody who was in the room before stays there afterwards, and only the broadcaster is silent', async () => {
  const { watch, pass } = arrange(inRoom(roomOf(first), { canSpeak: true }));
  const stop = watch(first).start();
  expect(await pass()).toEqual(['ask 1', 'volume 0 ben', 'volume 0 ben']);
  stop();
  expect(await pass()).toEqual(['volume as before', 'give back 1']);
});

test('a full stream lets people in when their turn comes, without a click', async () => {
  const { watch, pass, answers } = arrange();
  answers.admission = queued;
  const one = watch(first);
  one.start();
  expect(await pass(10_000)).toEqual(['ask 1', 'ask again 1']);
  expect(one.getSnapshot().queue).toEqual({ ...entry, hasMissedSeat: true });
  answers.admission = admitted;
  window.dispatchEvent(new Event('focus'));
  expect(await pass(2_500)).toEqual(['ask again 1', 'volume 0 all', 'join room 1', 'volume 0 all']);
  expect(one.getSnapshot()).toMatchObject({ queue: null, phase: 'live' });
});

test('whoever leaves the line isn’t put back into it', async () => {
  const { watch, pass, answers } = arrange();
  answers.admission = queued;
  const one = watch(first);
  one.start();
  await pass();
  expect(await one.leaveQueue()).toBe(true);
  expect(await pass(120_000)).toEqual(['leave line 1']);
});

test('a moment without network changes nothing, a closed door ends it', async () => {
  const { watch, pass, answers } = arrange();
  const one = watch(first);
  one.start();
  await pass();
  answers.session = failure('NETWORK');
  answers.heartbeat = failure('NETWORK');
  expect(await pass(60_000)).toEqual([]);
  expect(one.getSnapshot().phase).toBe('live');
  answers.heartbeat = failure('LIVE_NOT_FOUND');
  expect(await pass(20_000)).toEqual(['volume as before', 'leave room 1', 'give back 1']);
  expect(one.getSnapshot()).toMatchObject({ phase: 'gone', screen: null });
});

test('whoever was cut off can go on with the connection, and whoever watches elsewhere by now stays there', async () => {
  const { watch, pass, voice } = arrange();
  const one = watch(first);
  one.start();
  await pass();
  voice.set({ ...idleVoice, status: 'disconnected', errorCode: 'VOICE_SESSION_REPLACED' });
  expect(one.getSnapshot()).toMatchObject({ phase: 'error', isCutOff: false });
  voice.set({ ...idleVoice, status: 'disconnected', errorCode: 'VOICE_CONNECTION_FAILED' });
  expect(one.getSnapshot()).toMatchObject({ phase: 'error', isCutOff: true });
  one.retry();
  await pass();
  expect(one.getSnapshot()).toMatchObject({ phase: 'live', isCutOff: false });
});

test('a call that takes the room’s place keeps it, and the stream waits for a retry', async () => {
  const { watch, pass, voice } = arrange();
  const one = watch(first);
  one.start();
  await pass();
  voice.set(inRoom('a call', { canSpeak: true }));
  expect(await pass(60_000)).toEqual(['volume as before', 'give back 1']);
  expect(one.getSnapshot().phase).toBe('error');
  expect(voice.getSnapshot().roomName).toBe('a call');
});

test('what can’t be a stream is never asked for', async () => {
  const { watch, pass } = arrange();
  const one = watch('first');
  one.start();
  expect([await pass(60_000), one.getSnapshot().phase]).toEqual([[], 'unavailable']);
});
