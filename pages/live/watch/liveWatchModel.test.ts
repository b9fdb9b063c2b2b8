import { expect, test } from 'vitest';
import {
  deriveWatchPhase,
  isBlockedWatchPhase,
  type LiveWatchPhase,
  normalizeLiveSessionId,
} from './liveWatchModel.ts';

type Watching = Parameters<typeof deriveWatchPhase>[0];
const watching: Watching = {
  session: { status: 'live' },
  voiceStatus: 'connected',
  hasTrack: true,
  sessionEndedLocally: false,
};

test.each<[LiveWatchPhase, changes: Partial<Watching>]>([
  ['live', {}],
  ['track_unavailable', { hasTrack: false }],
  ['connecting', { voiceStatus: 'idle' }],
  ['connecting', { voiceStatus: 'requesting_token' }],
  ['reconnecting', { voiceStatus: 'reconnecting' }],
  ['error', { voiceStatus: 'disconnected' }],
  ['reconnecting', { session: { status: 'reconnecting' } }],
  ['ended', { session: { status: 'terminated' }, voiceStatus: 'error' }],
  ['ended', { sessionEndedLocally: true }],
  ['loading', { session: null }],
  ['error', { loadErrorCode: 'NETWORK' }],
  ['sign_in', { loadErrorCode: 'AUTH_REQUIRED', hadAccess: true }],
  ['permission_denied', { loadErrorCode: 'LIVE_FORBIDDEN' }],
  ['access_removed', { loadErrorCode: 'LIVE_FORBIDDEN', hadAccess: true }],
  ['permission_denied', { loadErrorCode: 'REGIONAL_SAFETY_DENIED', hadAccess: true }],
  ['unavailable', { loadErrorCode: 'LIVE_NOT_FOUND' }],
  ['gone', { loadErrorCode: 'LIVE_NOT_FOUND', hadAccess: true }],
])('%s with %j', (phase, changes) => expect(deriveWatchPhase({ ...watching, ...changes })).toBe(phase));

test('a lost connection doesn’t hide what the stream is called, a closed door does', () => {
  expect((['error', 'reconnecting', 'ended', 'gone', 'sign_in'] as const).map(isBlockedWatchPhase)).toEqual([
    false,
    false,
    false,
    true,
    true,
  ]);
});

test.each([
  [' 3F2B8C1A-5D4E-4F60-9A7B-0C1D2E3F4A5B ', '3f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a5b'],
  ['3f2b8c1a-5d4e-7f60-9a7b-0c1d2e3f4a5b', null],
  ['first', null],
  [undefined, null],
])('%j is the stream %j', (given, id) => expect(normalizeLiveSessionId(given)).toBe(id));
