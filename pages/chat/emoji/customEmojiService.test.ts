import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createFileService } from '../files/fileService.ts';
import { createCustomEmojiService, type NewCommunityEmoji } from './customEmojiService.ts';

const world = openSmallWorld({ each: true });

const files = createFileService(() => ({
  maxUploadBytes: 10 * 1024 ** 2,
  allowedMimeTypes: ['image/png', 'video/mp4'],
}));
const serviceOf = (name: 'ada' | 'ben') => createCustomEmojiService({ ...sampleBackend(world[name]), files });
const png = (bytes: number, type = 'image/png') =>
  new File([new Uint8Array([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]), new Uint8Array(bytes - 8)], 'a.png', {
    type,
  });
const emoji = (changes: Partial<NewCommunityEmoji> = {}): NewCommunityEmoji => ({
  communityId: small.community,
  name: ' Party  Parrot!! ',
  file: png(512 * 1024),
  createdBy: smallPeople.ada.id,
  canManage: true,
  ...changes,
});
const storedPictures = () => world.countRequests('POST /storage/v1/object/community-emojis');

test('an emoji that is uploaded can be written by everybody, until it is switched off', async () => {
  const [ada, ben] = [serviceOf('ada'), serviceOf('ben')];
  const added = await ada.add(emoji());
  const { id, imageUrl } = dataOf(added);
  expect((await fetch(imageUrl)).status).toBe(200);

  const heard: string[] = [];
  ben.subscribe(communityId => heard.push(communityId));
  expect(ben.resolve(small.community, ':party_parrot:')).toBeUndefined();
  await ben.keepCurrent(small.community, ':party_parrot:');
  await ben.keepCurrent(small.community, ':party_parrot:');
  expect(heard).toEqual([small.community]);
  expect(ben.resolve(small.community, ':party_parrot:')).toMatchObject({ id, name: 'party_parrot' });
  expect(ben.resolve(small.community, 'party_parrot')).toBeUndefined();
  expect(ben.list(small.community)).toBe(ben.list(small.community));

  await ada.listRemote(small.community);
  expect(await ada.setEnabled(small.community, id, false, true)).toMatchObject({ ok: true });
  expect([ada.list(small.community).length, ada.listForManagement(small.community).length]).toEqual([0, 1]);
  await ben.listRemote(small.community);
  expect(ben.resolve(small.community, ':party_parrot:')).toBeUndefined();
  expect(await ada.remove(small.community, id, true)).toMatchObject({ ok: true });
  expect(ada.listForManagement(small.community)).toEqual([]);
});

test('an emoji that is new since they were loaded is found by its name, and one that nobody made is looked for once', async () => {
  const [ada, ben] = [serviceOf('ada'), serviceOf('ben')];
  await ben.listRemote(small.community);
  await ada.add(emoji());
  await ben.keepCurrent(small.community, ':party_parrot:');
  expect(ben.resolve(small.community, ':party_parrot:')).toBeDefined();
  const readings = () => world.countRequests('GET /rest/v1/community_emojis');
  const before = readings();
  for (const text of [':party_parrot:', ':30:', ':30:']) await ben.keepCurrent(small.community, text);
  expect(readings() - before).toBe(1);
});

test.each([
  [{ canManage: false }, 'PERMISSION_DENIED'],
  [{ name: '__a__' }, 'EMOJI_NAME_INVALID'],
  [{ file: png(512 * 1024 + 1) }, 'EMOJI_TOO_LARGE'],
])('refuses %o before anything is stored', async (changes, code) => {
  expect(await serviceOf('ada').add(emoji(changes))).toMatchObject({ error: { code } });
  expect(storedPictures()).toBe(0);
});

test.each([
  [{ name: 'party_parrot' }, 'EMOJI_NAME_TAKEN'],
  [{ name: 'mine', createdBy: smallPeople.ben.id }, 'PERMISSION_DENIED'],
])('what is refused for %o leaves no picture behind', async (changes, code) => {
  const ada = serviceOf('ada');
  await ada.add(emoji());
  expect(await ada.add(emoji(changes))).toMatchObject({ error: { code } });
  expect(world.countRequests('DELETE /storage/v1/object/community-emojis')).toBe(1);
});

test('a change that the backend does not let through is no success', async () => {
  const [ada, ben] = [serviceOf('ada'), serviceOf('ben')];
  const added = await ada.add(emoji());
  const id = added.ok ? added.data.id : '';
  expect(await ben.remove(small.community, id, true)).toMatchObject({ error: { code: 'EMOJI_DELETE_FAILED' } });
  expect(await ben.setEnabled(small.community, id, false, true)).toMatchObject({ ok: false });
  await ada.listRemote(small.community);
  expect(ada.list(small.community)).toHaveLength(1);
});
