import { expect, test, vi } from 'vitest';
import { flag } from '#core/values/replyFields.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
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

test('an answer for another sign-in or about another business does not count', async () => {
  const target_organization_id = crypto.randomUUID();
  const answer = vi.fn();
  vi.spyOn(world.ada, 'rpc').mockImplementation((() => ({ setHeader: async () => answer() })) as never);
  const call = createMemberCalls({ getClient: () => world.ada });
  const ask = (reply: object) => {
    answer.mockReturnValueOnce({ data: reply, error: null });
    return call('read_team', { target_organization_id }, () => 'team');
  };
  expect(await ask({ organizationId: target_organization_id.toUpperCase() })).toEqual({ ok: true, data: 'team' });
  for (const name of ['subjectId', 'sessionId', 'organizationId']) {
    expect(await ask({ [name]: crypto.randomUUID() })).toMatchObject({ error: { code: 'INVALID_RESPONSE' } });
  }
});

test('a conflict keeps the reason that it names, if anybody knows that', async () => {
  const answer = vi.fn();
  vi.spyOn(world.ada, 'rpc').mockImplementation((() => ({ setHeader: async () => answer() })) as never);
  const refuse = (message: string, code = '40001', reasons?: readonly string[]) => {
    answer.mockReturnValueOnce({ data: null, error: { code, message }, status: 409 });
    return createMemberCalls({ getClient: () => world.ada }, reasons)('decide', {}, flag);
  };
  expect(await refuse('could not serialize access')).toMatchObject({ error: { code: 'VERSION_CONFLICT' } });
  expect(await refuse('CONTEXT_STALE')).toMatchObject({ error: { code: 'CONTEXT_STALE' } });
  expect(await refuse('SETTINGS_CHANGED', '40001', ['CONTEXT_STALE'])).toMatchObject({
    error: { code: 'VERSION_CONFLICT' },
  });
  expect(await refuse('duplicate key', '23505')).toMatchObject({ error: { code: 'VALIDATION_ERROR' } });
});
