import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { buildVoiceRoomName } from '../credentials/roomNames.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { idleVoice, type VoiceSessionSnapshot } from '../session/voiceSnapshot.ts';
import { lastRoom } from './lastRoom.ts';

const minute = 60_000;
const items = new Map<string, string>();
const hall: VoiceSessionSnapshot = {
  ...idleVoice,
  status: 'connected',
  roomName: buildVoiceRoomName('c', 'hall'),
  roomContext: { communityId: 'c', channelId: 'hall' },
};

beforeEach(() => {
  vi.useFakeTimers();
  items.clear();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => items.get(key) ?? null,
    setItem: (key: string, text: string) => items.set(key, text),
    removeItem: (key: string) => items.delete(key),
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** A start of the application. It ends without a word, as in a crash. */
function start(userId = 'ada') {
  const voice = createStore(idleVoice);
  const session = { ...voice, service: undefined, open: () => Promise.reject(), start: () => async () => {} };
  const features = [{ name: 'voice', keeps: [lastRoom], provides: [provide(voiceSession, session)] }];
  const shell = createShell({ features, userId, report: vi.fn() });
  shell.start();
  const last = shell.use(lastRoom);
  return { voice, last, offered: () => last.getSnapshot()?.channelId, end: () => void shell.stop() };
}

test('the way back is there after a quick restart, for the same person and for some minutes', () => {
  const before = start();
  before.voice.set(hall);
  vi.advanceTimersByTime(60 * minute);
  // Whoever quits leaves their room first.
  before.voice.set(idleVoice);
  before.end();

  expect(start('ben').offered()).toBeUndefined();
  const after = start();
  expect(after.offered()).toBe('hall');
  vi.advanceTimersByTime(11 * minute);
  expect(after.offered()).toBeUndefined();
  expect(start().offered()).toBeUndefined();
});

test('a guest of a meeting finds back to it, though they know no channel of its community', () => {
  const before = start();
  const meeting = { channelName: 'Weekly', meetingRoomId: 'weekly' };
  before.voice.set({ ...hall, roomName: 'meeting:1', roomContext: { communityId: 'c', channelId: '', ...meeting } });
  before.end();
  expect(start().last.getSnapshot()).toMatchObject({
    communityId: 'c',
    isMeeting: true,
    meeting: { roomId: 'weekly', title: 'Weekly' },
  });
});

test('nobody is asked back into a room that they have left, or to which they have said no', () => {
  const before = start();
  before.voice.set(hall);
  before.voice.set(idleVoice);
  vi.advanceTimersByTime(minute);
  before.end();
  expect(start().offered()).toBeUndefined();

  const next = start();
  next.voice.set(hall);
  next.end();
  start().last.dismiss();
  expect(start().offered()).toBeUndefined();
});

test('whoever has lost the connection for good, slept, or left for a call that is over, is offered the way back', () => {
  const { voice, last, offered } = start();
  for (const errorCode of ['VOICE_CONNECTION_FAILED', null]) {
    voice.set(hall);
    voice.set({ ...idleVoice, status: 'disconnected', errorCode });
    expect(last.getSnapshot()).toMatchObject({ channelId: 'hall', isLost: true });
  }
  voice.set(hall);
  expect(offered()).toBeUndefined();
  voice.set({ ...hall, roomName: 'direct-call:1', roomContext: { communityId: '', channelId: '' } });
  voice.set(idleVoice);
  expect(offered()).toBe('hall');
});
