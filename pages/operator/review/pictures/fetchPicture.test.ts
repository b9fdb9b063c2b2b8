import type { SupabaseClient } from '@supabase/supabase-js';
import { expect, test, vi } from 'vitest';
import { fetchPicture } from './fetchPicture.ts';

const client = {
  auth: { getSession: async () => ({ data: { session: { access_token: 'token' } } }) },
} as unknown as SupabaseClient;
const backend = { url: 'https://backend.test', anonKey: 'key' };

test.each([
  [401, '', 'SESSION_INVALID'],
  [403, '', 'PERMISSION_DENIED'],
  [404, '', 'MEDIA_NOT_AVAILABLE'],
  [400, '{"code":"AUTH_INVALID"}', 'SESSION_INVALID'],
  [404, '{"code":"FORBIDDEN"}', 'PERMISSION_DENIED'],
  [403, '{"code":"MFA_REQUIRED"}', 'MFA_REQUIRED'],
])('a picture refused with %i %s is refused as %s', async (status, body, code) => {
  vi.stubGlobal('fetch', async () => new Response(body, { status }));
  expect(await fetchPicture(() => client, new URLSearchParams(), backend)).toMatchObject({
    ok: false,
    error: { code },
  });
});
