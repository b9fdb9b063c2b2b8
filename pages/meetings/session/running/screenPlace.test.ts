import { expect, test, vi } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import { createScreenPlace } from './screenPlace.ts';

test.each(['CONFLICT', 'MEETING_SCREEN_SHARE_CONFLICT'])(
  'whoever can’t share because somebody else does is told so by %s',
  async message => {
    const error = { code: 'P0001', message };
    const rpc = async () => ({ data: null, error, status: 400 });
    const place = createScreenPlace({
      getClient: () => ({ rpc }) as never,
      credentials: {} as never,
      voice: { subscribe: () => () => {} } as never,
      state: { getSnapshot: () => ({ context: {} }), ticket: () => () => true } as never,
    });
    const start = vi.fn();
    expect(await place.share(start)).toMatchObject({ error: { code: 'MEETING_SCREEN_TAKEN' } });
    expect(start).not.toHaveBeenCalled();
  },
);

test('a screen that is still there when its place is free again is somebody else’s, too', async () => {
  const place = createScreenPlace({
    getClient: () => ({ rpc: async () => ({ data: true, error: null, status: 200 }) }) as never,
    credentials: {
      applyScreenGrant: async () => ({ ok: true, data: undefined }),
      revokeScreenGrant: async () => ({ ok: true, data: undefined }),
    } as never,
    voice: { subscribe: () => () => {}, getSnapshot: () => ({ canShareScreen: true }) } as never,
    state: { getSnapshot: () => ({ context: {} }), ticket: () => () => true } as never,
  });
  const shared = await place.share(async () => failure('VOICE_SCREEN_SHARE_CONFLICT'));
  expect(shared).toMatchObject({ error: { code: 'MEETING_SCREEN_TAKEN' } });
});
