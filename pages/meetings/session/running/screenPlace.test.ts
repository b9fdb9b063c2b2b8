import { expect, test, vi } from 'vitest';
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
