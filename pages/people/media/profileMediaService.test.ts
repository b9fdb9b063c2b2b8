import { expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { uploadProgress } from '#core/backend/uploadProgress.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import type { PictureSize } from './crop.ts';
import { createProfileMediaService } from './profileMediaService.ts';
import { createProfileMediaStore } from './profileMediaStore.ts';
import { changeSamplePicture } from './samplePicture.ts';

const world = openSmallWorld({ each: true });
const { id: userId } = smallPeople.ada;
const photo = (content: string, type = 'image/png') => new File([content], 'photo', { type });

/** Ada's window. What the worker would draw is what the file holds. */
function open(size: PictureSize = { width: 512, height: 512 }) {
  const backend = sampleBackend(world.ada);
  const media = createProfileMediaStore(backend);
  const worker = {
    inspect: async () => size,
    process: async (file: Blob) => {
      const hash = await file.text();
      const picture = new Blob([hash], { type: 'image/webp' });
      return { picture, thumbnail: picture, hash };
    },
  };
  return createProfileMediaService({ userId }, { getClient: backend.getClient, media, worker });
}

/** What the others see. */
async function readShown(): Promise<string | undefined> {
  const record = await createProfileMediaStore(sampleBackend(world.ben)).resolve(userId);
  const url = record?.avatar.url;
  return url ? (await fetch(url)).text() : undefined;
}

const readPath = async () => {
  const { data } = await world.ada.rpc('get_profile_media_v1', { target_user_id: userId });
  return data.avatar.path;
};

test('a new picture takes the place of the old one, whose files go; the same one again changes nothing', async () => {
  const service = open();
  const stages = vi.fn();
  const first = dataOf(await service.replace('avatar', photo('one'), { onProgress: ({ percent }) => stages(percent) }));
  expect(stages.mock.calls.flat()).toEqual([2, 10, 22, 92, 100]);
  expect(await readShown()).toBe('one');
  expect(dataOf(await service.replace('avatar', photo('one')))?.avatar.version).toBe(1);
  expect(dataOf(await service.replace('avatar', photo('two')))?.avatar.version).toBe(2);
  expect(await readShown()).toBe('two');
  await vi.waitFor(async () => expect((await fetch(first!.avatar.url!)).status).toBe(400));

  expect(dataOf(await service.remove('avatar'))?.avatar).toMatchObject({ path: null, version: 3 });
  expect(await readShown()).toBeUndefined();
  expect(await service.replace('avatar', photo('two'))).toMatchObject({ ok: true });
});

test('a picture whose confirmation gets lost stays, and one that was never taken leaves the old', async () => {
  const service = open();
  await service.replace('avatar', photo('one'));
  const mend = world.trouble.loseReply('rpc/commit_profile_media_v1');
  expect(await service.replace('avatar', photo('two'))).toMatchObject({ ok: true });
  expect(await readShown()).toBe('two');
  mend();
  const mendAll = world.trouble.drop('rpc/commit_profile_media_v1');
  expect(await service.replace('avatar', photo('three'))).toMatchObject({ error: { code: 'NETWORK' } });
  expect(await readShown()).toBe('two');
  mendAll();
  expect(await service.replace('avatar', photo('three'))).toMatchObject({ ok: true });
  expect(await readShown()).toBe('three');
  world.trouble.loseReply('rpc/remove_profile_media_v1');
  expect(await service.remove('avatar')).toMatchObject({ ok: true, data: { avatar: { path: null } } });
});

test('what a closed window has left over makes way, and what another one has changed is kept', async () => {
  const service = open();
  const name = `avatars/${userId}/avatar-1.webp`;
  await world.ada.storage.from('profile-media').upload(name, photo('half', 'image/webp'));
  expect(await service.replace('avatar', photo('one'))).toMatchObject({ ok: true });
  expect(await readShown()).toBe('one');

  const goOn = world.trouble.hold('rpc/commit_profile_media_v1');
  const late = service.replace('avatar', photo('two'));
  await vi.waitFor(() => expect(world.countRequests('rpc/commit_profile_media_v1')).toBe(2));
  await changeSamplePicture(world.ada, 'avatar', 2);
  goOn();
  expect(await late).toMatchObject({ error: { code: 'PROFILE_PICTURE_CHANGED_ELSEWHERE' } });
  expect(await readPath()).toBe(`avatars/${userId}/avatar-2.webp`);
  expect(await readShown()).toBe('two');
});

test('whoever cancels keeps the old picture, and nothing of the new one stays behind', async () => {
  const service = open();
  const canceling = new AbortController();
  const goOn = world.trouble.hold('POST /storage/v1/object/profile-media');
  const onProgress = vi.fn(({ stage }) => stage === 'uploading' && setTimeout(() => canceling.abort(), 20));
  const answer = service.replace('avatar', photo('one'), { signal: canceling.signal, onProgress });
  expect(await answer).toMatchObject({ error: { code: 'UPLOAD_CANCELED' } });
  // The file is still on its way, but nobody waits for it any more.
  const tell = uploadProgress.find(`https://backend/storage/v1/object/profile-media/avatars/${userId}/avatar-1.webp`);
  expect(tell).toBeDefined();
  tell?.(0.5);
  expect(onProgress).toHaveBeenLastCalledWith({ percent: 22, stage: 'uploading' });
  goOn();
  // What comes next waits until nothing is left.
  expect(await service.remove('avatar')).toMatchObject({ ok: true });
  expect(await readShown()).toBeUndefined();
  const { data } = await world.ada.storage
    .from('profile-media')
    .createSignedUrls([`avatars/${userId}/avatar-1.webp`], 9);
  expect(data?.[0]?.error).toBeTruthy();
});

test.each([
  ['avatar', photo('a', 'image/gif'), {}, 'PROFILE_PICTURE_TYPE_INVALID'],
  ['avatar', photo(''), {}, 'PROFILE_PICTURE_UNREADABLE'],
  ['avatar', photo('a'.repeat(8 * 1024 ** 2 + 1)), {}, 'PROFILE_PHOTO_TOO_LARGE'],
  ['avatar', photo('a'), { width: 127 }, 'PROFILE_PHOTO_TOO_SMALL'],
  ['cover', photo('a'), { width: 640, height: 199 }, 'PROFILE_COVER_TOO_SMALL'],
  ['cover', photo('a'), { width: 640, height: 200 }, undefined],
] as const)('a file for the %s is checked: %j %j gives %s', async (kind, file, size, code) => {
  const answer = await open({ width: 512, height: 512, ...size }).validateFile(kind, file);
  expect(answer.ok ? undefined : answer.error.code).toBe(code);
});
