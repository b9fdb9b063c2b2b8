import { expect, test, vi } from 'vitest';
import { createIsolatedTokenVerifier } from './authCoordination.ts';

test('checking a token leaves nothing behind that listens to the page', async () => {
  const listen = vi.spyOn(window, 'addEventListener');
  const stop = vi.spyOn(window, 'removeEventListener');
  const verify = createIsolatedTokenVerifier('http://backend.test', 'key', async () => Response.json({ id: 'ada' }));
  expect((await verify('token')).data.user).toMatchObject({ id: 'ada' });
  expect(listen.mock.calls.map(([type]) => type)).toEqual(stop.mock.calls.map(([type]) => type));
});
