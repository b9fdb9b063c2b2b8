/*
 * Runs the check over a table of environments and addresses: a loopback host over plain http
 * passes outside production, while https, another host or a user name in the address fails.
 */
import { expect, test } from 'vitest';
import { hasLocalBackend } from './hasLocalBackend.ts';

test.each([
  [true, 'development', 'http://127.0.0.1:55421'],
  [true, 'demo', 'http://localhost:1'],
  [false, 'production', 'http://127.0.0.1:55421'],
  [false, 'development', 'https://127.0.0.1:55421'],
  [false, 'development', 'http://corvela.example'],
  [false, 'development', 'http://ada@localhost:1'],
  [false, 'development', ''],
])('campaigns are there: %s, in %s at %s', (isThere, environment, url) => {
  expect(hasLocalBackend({ environment, supabase: { url } })).toBe(isThere);
});
