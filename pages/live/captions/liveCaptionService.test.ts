/*
 * Tests the caption service against the sample backend and the parser of its answers by itself.
 * Before each test a channel and a screen session of Ben's are inserted, and the requests then go
 * through a service made for one person's client. The later table takes one good reply, changes a
 * few fields and states what is kept of it, or null where the whole answer must be refused.
 */
import { beforeEach, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { community_live_screen_sessions } from '#local/backend/modules/live/shares.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createLiveCaptionService } from './liveCaptionService.ts';
import { parseLiveCaptionStatus } from './liveCaptionStatus.ts';

const world = openSmallWorld({ each: true });
const serviceOf = (person: 'ada' | 'ben' | 'cem') => createLiveCaptionService(sampleBackend(world[person]));

let sessionId: string;
beforeEach(() => {
  const place = { community_id: small.community, name: 'stage', type: 'voice' } as const;
  const { id: channel_id } = world.db(channels).insert({ ...place, position: 9 });
  const share = { community_id: small.community, channel_id, broadcaster_user_id: smallPeople.ben.id };
  const room = { livekit_room_name: `community:${small.community}:voice:${channel_id}` };
  sessionId = world.db(community_live_screen_sessions).insert({ ...share, ...room }).id;
});

/**
 * `userId` can differ from the person whose client is used, which is how a request under somebody
 * else's id is made.
 */
const ask = (person: 'ada' | 'ben' | 'cem', userId = smallPeople[person].id) =>
  serviceOf(person).request({ action: 'status', sessionId, userId, targetLanguage: 'de', listen: true });
const change = (person: 'ada' | 'ben', action: 'start' | 'stop') =>
  serviceOf(person).request({ action, sessionId, userId: smallPeople[person].id, language: 'tr' });

test('a broadcaster starts and stops captions, and their viewers learn of it', async () => {
  expect(await ask('ada')).toMatchObject({ data: { status: 'stopped', canManage: false } });
  expect(await change('ada', 'start')).toMatchObject({ error: { code: 'TRANSLATION_UNAVAILABLE' } });
  expect(await change('ben', 'start')).toMatchObject({ data: { status: 'active', canManage: true } });
  const first = dataOf(await ask('ada'));
  expect(first).toMatchObject({ status: 'active', sourceLanguage: 'tr', generation: 1 });
  expect(await change('ben', 'stop')).toMatchObject({ data: { status: 'stopped' } });
  // Each start is a run of its own with a new worker, so lines of the first run can't be taken for
  // lines of the second.
  expect(dataOf(await change('ben', 'start')).workerIdentity).not.toBe(first.workerIdentity);
  expect(await ask('cem')).toMatchObject({ error: { code: 'TRANSLATION_UNAVAILABLE' } });
});

test('an answer counts for nobody but the sign-in that asked', async () => {
  expect(await ask('ada', smallPeople.ben.id)).toMatchObject({ error: { code: 'AUTH_INVALID' } });
  // The mismatch is noticed before anything is sent, so the backend counts no request.
  expect(world.countRequests('functions/v1/live-captions')).toBe(0);
  const goOn = world.trouble.hold('functions/v1/live-captions');
  const late = ask('ada');
  // Signing out has to wait until the request has arrived. Earlier, the check before the call
  // would already refuse it, and the one after the reply would go untested.
  await expect.poll(() => world.countRequests('functions/v1/live-captions')).toBe(1);
  await world.ada.auth.signOut();
  goOn();
  expect(await late).toMatchObject({ error: { code: 'AUTH_INVALID' } });
});

const id = '3f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a5b';
/**
 * Valid as it stands, and its `dubTargets` are mixed on purpose: the spoken language, an unknown
 * code, and two good ones in another order than the client's.
 */
const reply = {
  sessionId: 'one',
  configured: true,
  roomName: 'stage',
  broadcasterIdentity: 'ben',
  canManage: false,
  policyVersion: '2026-11-15',
  status: 'active',
  captionId: id,
  generation: 1,
  sourceLanguage: 'tr',
  workerIdentity: `zuvan-live-captions:${id}`,
  dubAvailable: true,
  dubTargets: ['tr', 'ru', 'xx', 'en'],
};

// In the first row 'tr' goes because it is spoken and 'xx' because it is unknown, and the rest
// takes the client's order: 'en', 'ru'. In the third row there is no `captionId`, so generation,
// worker and language aren't checked, but an unknown language leaves no dub targets. The row with
// `id.replace` changes the first digit only, which is enough for the worker to no longer match its
// captions.
test.each([
  [{}, { dubAvailable: true, dubTargets: ['en', 'ru'] }],
  [{ dubAvailable: 'true' }, { dubAvailable: false }],
  [{ captionId: undefined, generation: 0, workerIdentity: 'x', sourceLanguage: 'xx' }, { dubTargets: [] }],
  [{ sessionId: 'two' }, null],
  [{ policyVersion: '2026-11-14' }, null],
  [{ status: 'live' }, null],
  [{ canManage: 'yes' }, null],
  [{ generation: 0 }, null],
  [{ workerIdentity: `zuvan-live-captions:${id.replace('3', '4')}` }, null],
  [{ sourceLanguage: 'xx' }, null],
])('of an answer with %o the client keeps %o', (changes, kept) => {
  const status = parseLiveCaptionStatus({ ...reply, ...changes }, 'one');
  if (kept) expect(status).toMatchObject(kept);
  else expect(status).toBeNull();
});
