import { expect, test } from 'vitest';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { idleVoice, type VoiceSessionSnapshot } from '#voice/session/voiceSnapshot.ts';
import { type BroadcastPlan, beginBroadcast } from './beginBroadcast.ts';

const id = '11111111-0000-4000-8000-000000000001';
const ownRoom = `live-broadcast:${id}`;
const refusal = failure('NETWORK');

type Step = 'rights' | 'start' | 'join' | 'share' | 'confirm' | 'abort' | 'stop' | 'leave' | 'camera' | 'live';

/** Everything goes well, but for what `answers` says. */
function prepare(answers: Partial<Record<Step, ServiceResult>> = {}, roomName = ownRoom, onStep = (_: Step) => {}) {
  const steps: Step[] = [];
  let voice: VoiceSessionSnapshot = idleVoice;
  const track = { readyState: 'live' };
  const done = async (step: Step, data: unknown = {}) => {
    steps.push(step);
    onStep(step);
    return (answers[step] ?? { ok: true, data }) as never;
  };
  const session = { id, livekitRoomName: roomName };
  const service = {
    async join(request: { roomName: string }) {
      voice = { ...idleVoice, status: 'connected', roomName: request.roomName };
      return done('join');
    },
    startScreenShare: () => done('share'),
    stopScreenShare: () => done('stop'),
    setCameraEnabled: () => done('camera'),
    leave: () => done('leave'),
  };
  const needs = {
    voice: { getSnapshot: () => voice, open: async () => service as never },
    sessions: {
      getBroadcastDestinations: () => done('rights', { allowed: true, categoryAllowed: false }),
      startBroadcast: () => done('start', session),
      confirmBroadcast: () => done('confirm', session),
      abortBroadcast: () => done('abort'),
    } as never,
    shares: { requiresEconomyQuality: async () => false },
    prepared: { enter: () => true, keepAlive: () => done('live') },
    releaseCamera() {},
  };
  const plan: BroadcastPlan = {
    request: { communityId: 'c', channelId: 'stage', title: 'Kettles', destination: 'community' },
    communityName: 'Small',
    channelName: 'stage',
    isMuted: false,
    cameraDeviceId: 'desk',
    screen: {
      sourceId: 'screen:1',
      target: 'auto',
      label: '',
      options: {},
      opened: { stream: { getVideoTracks: () => [track] } as never, source: undefined },
    },
  };
  return { needs, plan, steps, track };
}
const run = async ({ needs, plan, steps }: ReturnType<typeof prepare>, signal = new AbortController().signal) => {
  const answer = await beginBroadcast(needs, plan, signal);
  return [answer.ok ? 'live' : answer.error.code, steps.join(' ')];
};

test('others learn of a broadcast only once its picture is there', async () => {
  expect(await run(prepare())).toEqual(['live', 'rights start join share confirm live camera']);
});

test.each([
  ['rights', 'GO_LIVE_CHECK_FAILED', 'rights'],
  ['start', 'NETWORK', 'rights start'],
  ['join', 'GO_LIVE_FAILED', 'rights start join stop leave abort'],
  ['share', 'GO_LIVE_SCREEN_LOST', 'rights start join share stop leave abort'],
  ['confirm', 'GO_LIVE_FAILED', 'rights start join share confirm stop leave abort'],
] as const)('nothing stays of one that fails at the step "%s"', async (step, code, steps) => {
  expect(await run(prepare({ [step]: refusal }))).toEqual([code, steps]);
});

test.each(['start', 'join', 'share', 'confirm', 'live'] as const)(
  'whoever goes elsewhere at the step "%s" isn’t live afterwards',
  async step => {
    const leaving = new AbortController();
    const [code, steps] = await run(
      prepare({}, ownRoom, now => now === step && leaving.abort()),
      leaving.signal,
    );
    expect(code).toBe('GO_LIVE_CANCELLED');
    expect(steps).toMatch(/ abort$/);
    expect(steps?.includes('live')).toBe(step === 'live');
  },
);

test('it never goes into a room that belongs to something else', async () => {
  expect(await run(prepare({}, 'community:c:voice:office'))).toEqual(['GO_LIVE_FAILED', 'rights start abort']);
});

test('a window that was closed meanwhile isn’t shown', async () => {
  const closing = prepare({}, ownRoom, step => {
    if (step === 'join') closing.track.readyState = 'ended';
  });
  expect(await run(closing)).toEqual(['GO_LIVE_SCREEN_LOST', 'rights start join stop leave abort']);
});

test('whoever switches their camera off while it begins isn’t seen', async () => {
  const shy = prepare({}, ownRoom, step => {
    if (step === 'confirm') Object.assign(shy.plan, { cameraDeviceId: undefined });
  });
  expect(await run(shy)).toEqual(['live', 'rights start join share confirm live']);
});
