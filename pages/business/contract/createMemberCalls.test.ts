import { expect, test, vi } from 'vitest';
import { flag } from '#core/values/replyFields.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { createMemberCalls } from './createMemberCalls.ts';

const world = openSmallWorld();

test('a change that takes a fresh session is asked for again with one, and only once', async () => {
  const refused = { data: null, error: { code: 'P0001', message: 'TEAM_REAUTH_REQUIRED' }, status: 400 };
  const answers = [refused, { data: true, error: null }, refused, refused];
  const rpc = vi.spyOn(world.ada, 'rpc').mockImplementation((() => ({
    setHeader: async () => answers.shift(),
  })) as never);
  const call = createMemberCalls({ getClient: () => world.ada });
  expect(await call('change_team', {}, flag)).toEqual({ ok: true, data: true });
  expect(await call('change_team', {}, flag)).toMatchObject({ error: { code: 'TEAM_REAUTH_REQUIRED' } });
  expect(rpc).toHaveBeenCalledTimes(4);
});
