import { FunctionsHttpError } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import { createMeetingTokenService } from './meetingTokenService.ts';

test.each([
  ['VALIDATION_ERROR', 422, true],
  ['nothing', 400, true],
  ['MEETING_FORBIDDEN', 403, false],
])('after %s with status %i a screen may be shown: %s', async (code, status, isAllowed) => {
  const invoke = async () => ({ data: null, error: new FunctionsHttpError(Response.json({ code }, { status })) });
  const credentials = createMeetingTokenService({ getClient: () => ({ functions: { invoke } }) as never });
  expect(await credentials.applyScreenGrant({ roomId: 'room', sessionId: 'session' })).toMatchObject({ ok: isAllowed });
});
