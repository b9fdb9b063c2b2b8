import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import type { VoiceSession } from '#voice/session/voiceSession.ts';
import type { LiveCaptionStatus } from '../liveCaptionStatus.ts';
import { createCaptionRun } from './captionRun.ts';

const run = { captionId: 'run', sessionId: 'stream', generation: 1, sourceLanguage: 'en' } as const;
const place = { roomName: 'stage', senderIdentity: 'writer' };
const say = (segmentId: string) => ({
  ...place,
  payload: { ...run, final: true, segmentId, text: 'Hello', translations: {} },
});

test('whoever takes back their consent reads nothing more, however late the captions end', async () => {
  const data = { ...run, status: 'active', configured: true, roomName: 'stage', workerIdentity: 'writer' };
  const captions = { request: async () => ({ ok: true, data: data as unknown as LiveCaptionStatus }) as const };
  const withdrawals = createStore<ReadonlyMap<string, unknown>>(new Map());
  const subscribeLiveCaptions = vi.fn((_hear: (caption: object) => void) => () => {});
  const voice = { open: async () => ({ subscribeLiveCaptions }) } as unknown as Pick<VoiceSession, 'open'>;
  const wish = { sessionId: 'stream', userId: 'ada', language: 'en', isListening: false, manages: true } as const;
  const own = createCaptionRun({ captions, withdrawals, voice }, wish);
  const stop = own.follow();
  await vi.waitFor(() => expect(own.getSnapshot().status).toBeTruthy());
  const [hear] = subscribeLiveCaptions.mock.calls[0]!;
  hear(say('first'));
  expect(own.getSnapshot().lines).toHaveLength(1);
  withdrawals.set(new Map([['stream', 'asking']]));
  hear(say('second'));
  expect(own.getSnapshot().lines).toEqual([]);
  stop();
});
