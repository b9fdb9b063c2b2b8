import { FunctionsHttpError } from '@supabase/supabase-js';
import { expect, test, vi } from 'vitest';
import { createMeetingTokenService } from './meetingTokenService.ts';

test.each([
  ['VALIDATION_ERROR', 422, true],
  ['nothing', 400, true],
  ['MEETING_FORBIDDEN', 403, false],
])('after %s with status %i a screen may be shown: %s', async (code, status, isAllowed) => {
  const invoke = async () => ({ data: null, error: new FunctionsHttpError(Response.json({ code }, { status })) });
  const credentials = createMeetingTokenService({ getClient: () => ({ functions: { invoke } }) as never });
  const meeting = { roomId: 'room', sessionId: 'session', roomMode: 'meeting' } as const;
  expect(await credentials.applyScreenGrant(meeting)).toMatchObject({ ok: isAllowed });
});

test.each([
  ['voice', false],
  ['stage', true],
] as const)('whoever comes into a room of mode %s asks to be seen: %s', async (roomMode, camera) => {
  const invoke = vi.fn(async () => ({ data: null, error: null }));
  const credentials = createMeetingTokenService({ getClient: () => ({ functions: { invoke } }) as never });
  await credentials.fetchToken({ roomId: 'room', sessionId: 'session', roomMode });
  const requestedSources = expect.objectContaining({ microphone: true, camera });
  const body = expect.objectContaining({ requestedSources });
  expect(invoke).toHaveBeenCalledWith('meeting-token', expect.objectContaining({ body }));
});
