import { expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { verification_badges } from '#local/backend/modules/people/badges.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { createProfileMediaStore } from './profileMediaStore.ts';
import { changeSamplePicture } from './samplePicture.ts';

const world = openSmallWorld({ each: true });
const ada = smallPeople.ada.id;
const minutes = (count: number) => count * 60_000;

function open(clock = Date.now) {
  const media = createProfileMediaStore(sampleBackend(world.ben), clock);
  const draw = vi.fn();
  const shown = () => {
    const { record } = media.getSnapshot(ada);
    return record && [record.avatar, record.cover].map(({ url }) => /(avatar|cover)-\d+/.exec(url ?? '')?.[0]);
  };
  return { media, draw, shown };
}

test('a face is asked for once, however many look, and again before its addresses end', async () => {
  await changeSamplePicture(world.ada, 'avatar');
  let now = Date.now();
  const { media, draw, shown } = open(() => now);
  const leave = media.subscribe(ada, draw);
  media.subscribe(ada, draw);
  await media.resolve(ada);
  expect(shown()).toEqual(['avatar-1', undefined]);
  const { avatar } = media.getSnapshot(ada).record!;
  expect((await fetch(avatar.thumbnailUrl!)).status).toBe(200);
  expect(world.countRequests('rpc/get_profile_media_v1')).toBe(1);

  now += minutes(57);
  expect((await media.resolve(ada))?.avatar).toBe(avatar);
  now += minutes(2);
  await media.resolve(ada);
  expect(['rpc/get_profile_media_v1', 'POST /storage/v1/object/sign'].map(world.countRequests)).toEqual([2, 2]);
  leave();
});

test('a new picture takes the place of the old one without a gap, and a hidden one is gone', async () => {
  await changeSamplePicture(world.ada, 'avatar');
  await changeSamplePicture(world.ada, 'cover');
  const { media, shown } = open();
  const stop = media.start();
  const seen = new Set<string>();
  media.subscribe(ada, () => seen.add(JSON.stringify(shown())));
  await vi.waitFor(() => expect(shown()).toEqual(['avatar-1', 'cover-1']));
  await vi.waitFor(() => expect(world.joinedTopics()).toHaveLength(1));
  await changeSamplePicture(world.ada, 'avatar', 2);
  await vi.waitFor(() => expect(shown()).toEqual(['avatar-2', 'cover-1']));
  expect([...seen].filter(pictures => pictures.includes('null'))).toEqual(['null']);

  const settings = (await call(world.ada, 'get_own_profile_privacy_v3', {})) as [Record<string, unknown>];
  const shownParts = Object.entries(settings[0]).filter(([name]) => name.startsWith('show_'));
  await call(world.ada, 'update_profile_privacy_v3', {
    next_visibility: 'friends',
    ...Object.fromEntries(shownParts.map(([name, value]) => [`next_${name}`, value])),
  });
  await vi.waitFor(() => expect(shown()).toEqual(['avatar-2', undefined]));
  await call(world.ada, 'block_user', { target_user_id: smallPeople.ben.id });
  await vi.waitFor(() => expect(media.getSnapshot(ada)).toMatchObject({ state: 'ready', record: { canView: false } }));
  stop?.();
});

test('who comes and goes has their picture asked for no second time, and who is out of sight has it asked for later', async () => {
  const { media, draw } = open();
  const stop = media.start();
  const leave = media.subscribe(ada, draw);
  await media.resolve(ada);
  await vi.waitFor(() => expect(world.joinedTopics()).toHaveLength(1));
  await media.refresh(ada);
  const asked = world.countRequests('rpc/get_profile_media_v1');
  const session = { target_session_id: 'window', target_status: 'online', share_presence: true };
  await call(world.ada, 'set_my_presence_session', session);
  leave();
  await changeSamplePicture(world.ada, 'avatar');
  await vi.waitFor(async () => expect((await media.resolve(ada))?.avatar.version).toBe(1));
  expect(world.countRequests('rpc/get_profile_media_v1')).toBe(asked + 1);
  stop?.();
});

test('somebody is called verified only for as long as that holds, also before whoever stays with them', async () => {
  const subject = { subject_type: 'user', subject_id: ada };
  world.db(verification_badges).insert({ ...subject, badge_kind: 'zuvan_staff', label: 'Staff' });
  vi.useFakeTimers({ toFake: ['setInterval'] });
  const { media, draw } = open();
  const stop = media.start();
  media.subscribe(ada, draw);
  const isVerified = () => media.getSnapshot(ada).record?.verification.type !== undefined;
  await vi.waitFor(() => expect(isVerified()).toBe(true));
  world.db(verification_badges).update(subject, { revoked_at: new Date().toISOString() });
  vi.advanceTimersByTime(minutes(10));
  vi.useRealTimers();
  await vi.waitFor(() => expect(isVerified()).toBe(false));
  stop?.();
});

test('without an answer what was known stays, and the next look asks again', async () => {
  const { media } = open();
  const mend = world.trouble.refuse('rpc/get_profile_media_v1', 503);
  expect(await media.resolve(ada)).toBeUndefined();
  expect(media.getSnapshot(ada)).toEqual({ state: 'error', record: null });
  mend();
  expect(await media.resolve(ada)).toMatchObject({ displayName: 'Ada' });
});

test('a face that couldn’t be asked for without a connection comes by itself once it is back', async () => {
  await changeSamplePicture(world.ada, 'avatar');
  const { media, draw, shown } = open();
  const stop = media.start();
  await vi.waitFor(() => expect(world.joinedTopics()).toHaveLength(1));
  const mend = world.trouble.drop('rpc/get_profile_media_v1');
  media.subscribe(ada, draw);
  await vi.waitFor(() => expect(media.getSnapshot(ada).state).toBe('error'));
  mend();
  world.trouble.closeChannels();
  await vi.waitFor(() => expect(shown()).toEqual(['avatar-1', undefined]));
  stop?.();
});
