import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { former_handles } from '#local/backend/modules/people/handles.ts';
import { profiles } from '#local/backend/modules/people/profiles.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createPublicHandleService } from './publicHandleService.ts';

const world = openSmallWorld();
const dispatch = vi.fn();
beforeAll(() => {
  vi.stubGlobal('dispatchEvent', dispatch);
});
afterAll(() => {
  vi.unstubAllGlobals();
});

test('whoever has chosen no handle claims a free one, once, also when the answer gets lost', async () => {
  const { id } = smallPeople.cem;
  world.db(profiles).update({ id }, { username: `cem.${id.slice(0, 4)}` });
  const handles = createPublicHandleService(sampleBackend(world.cem));
  expect(dataOf(await handles.getMine())).toMatchObject({ handle: null, setupRequired: true });
  const words = await Promise.all(['c', 'support', '@ada', 'Cem.Demir'].map(handles.checkAvailability));
  expect(words).toEqual(['INVALID', 'RESERVED', 'TAKEN', 'AVAILABLE']);
  expect(world.countRequests('rpc/check_public_handle_v1')).toBe(2);

  expect(await handles.claim('ada')).toMatchObject({ error: { code: 'HANDLE_TAKEN' } });
  expect(dispatch).not.toHaveBeenCalled();
  const mend = world.trouble.loseReply('rpc/claim_public_handle_v1');
  expect(await handles.claim('cem.demir')).toMatchObject({ ok: true });
  mend();
  expect(dispatch.mock.calls.map(([event]) => [event.type, event.detail])).toEqual([
    ['zuvan:public-handle-changed', { userId: id }],
  ]);
  expect(dataOf(await handles.getMine())).toMatchObject({ handle: 'cem.demir', setupRequired: false });
  expect(await handles.resolve('@Cem.Demir')).toEqual({ status: 'found', userId: id, handle: 'cem.demir' });
});

test('where nobody answers about handles, the registration does; a check that fails says nothing, and is asked again', async () => {
  const { checkAvailability } = createPublicHandleService(sampleBackend(world.ben));
  const mend = world.trouble.refuse('rpc/check_public_handle_v1', 404, { code: 'PGRST202' });
  expect(await Promise.all(['ada', 'day.owl'].map(checkAvailability))).toEqual(['TAKEN', 'AVAILABLE']);
  const mendRegistration = world.trouble.refuse('functions/v1/registration-gateway', 503);
  expect(await checkAvailability('night.owl')).toBe('UNKNOWN');
  mendRegistration();
  mend();
  expect(await checkAvailability('night.owl')).toBe('AVAILABLE');
});

test('a former handle leads to whoever had it; without an answer nobody is called unknown', async () => {
  const { id } = smallPeople.dora;
  world.db(former_handles).insert({ handle: 'dora', user_id: id });
  world.db(profiles).update({ id }, { username: 'dora.lind' });
  const { resolve, checkAvailability } = createPublicHandleService(sampleBackend(world.ben));
  expect(await resolve('dora')).toEqual({ status: 'found', userId: id, handle: 'dora.lind' });
  expect([await checkAvailability('dora'), await resolve('nobody.else')]).toEqual(['TAKEN', { status: 'unknown' }]);
  const mend = world.trouble.drop('rpc/resolve_public_handle_v1');
  expect(await resolve('dora')).toEqual({ status: 'unreachable' });
  mend();
});

test('a changed handle takes its owner along, and a second change has to wait', async () => {
  const { id } = smallPeople.ada;
  const handles = createPublicHandleService(sampleBackend(world.ada));
  dispatch.mockClear();
  const own = dataOf(await handles.change('ada.bright'));
  expect(own).toMatchObject({ handle: 'ada.bright', oldHandle: 'ada', changeAllowed: false, renamesRemaining: 2 });
  expect(dispatch.mock.calls.map(([event]) => [event.type, event.detail])).toEqual([
    ['zuvan:public-handle-changed', { userId: id }],
    ['zuvan:public-handle-redirect', { oldHandle: 'ada', newHandle: 'ada.bright' }],
  ]);
  expect(await handles.change('ada.third')).toMatchObject({ error: { code: 'HANDLE_COOLDOWN' } });

  const ben = createPublicHandleService(sampleBackend(world.ben));
  expect([await ben.resolve('ada'), await ben.checkAvailability('ada')]).toEqual([
    { status: 'found', userId: id, handle: 'ada.bright' },
    'TAKEN',
  ]);
  const longAgo = new Date(Date.now() - 31 * 86_400_000).toISOString();
  world.db(former_handles).update({ handle: 'ada' }, { given_up_at: longAgo });
  expect(await ben.resolve('ada')).toEqual({ status: 'unknown' });
  expect(dataOf(await handles.change('ada'))).toMatchObject({ handle: 'ada', oldHandle: 'ada.bright' });
});
