import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { currentTime } from '#local/backend/core/schema.ts';
import { community_stickers } from '#local/backend/modules/chat/emoji.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createFileService } from '../files/fileService.ts';
import { createStickerPackService, type NewSticker, type NewStickerPack } from './stickerPackService.ts';

const world = openSmallWorld({ each: true });

const files = createFileService(() => ({
  maxUploadBytes: 10 * 1024 ** 2,
  allowedMimeTypes: ['image/png', 'video/mp4'],
}));
const serviceOf = (name: 'ada' | 'ben') => createStickerPackService({ ...sampleBackend(world[name]), files });
const { ada: owner } = smallPeople;
const management = { communityId: small.community, canManage: true };
const pack = (changes: Partial<NewStickerPack> = {}): NewStickerPack => ({
  ...management,
  ownerId: owner.id,
  name: 'Team Moments!',
  description: 'x'.repeat(300),
  ...changes,
});
const png = (bytes: number) =>
  new File([new Uint8Array([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]), new Uint8Array(bytes - 8)], 'a.png', {
    type: 'image/png',
  });
const sticker = (packId: string, changes: Partial<NewSticker> = {}): NewSticker => ({
  ...management,
  createdBy: owner.id,
  packId,
  name: 'ship it',
  title: ' Ship it ',
  file: png(2 * 1024 ** 2),
  ...changes,
});

test('members see the packs of their community with their stickers', async () => {
  const [ada, ben] = [serviceOf('ada'), serviceOf('ben')];
  const { id, description } = dataOf(await ada.createPack(pack()));
  expect(description).toHaveLength(240);
  const made = dataOf(await ada.addSticker(sticker(id)));
  const [found] = dataOf(await ben.list(small.community));
  expect(found).toMatchObject({ name: 'team_moments', moderationStatus: 'active' });
  expect(found?.stickers).toMatchObject([{ id: made.id, name: 'ship_it', title: 'Ship it' }]);
  const shown = await ben.findSticker(made.id);
  expect((await fetch(shown?.imageUrl ?? '')).status).toBe(200);
  world.db(community_stickers).update({ id: made.id }, { deleted_at: currentTime() });
  expect(await serviceOf('ben').findSticker(made.id)).toBeUndefined();
});

test('a pack and its sticker are there once although their answers got lost, with the picture', async () => {
  const ada = serviceOf('ada');
  const lose = (table: string) => world.trouble.loseReply(`POST /rest/v1/${table}`);
  const mends = ['community_sticker_packs', 'community_stickers'].map(lose);
  const { id } = dataOf(await ada.createPack(pack()));
  const made = dataOf(await ada.addSticker(sticker(id)));
  for (const mend of mends) mend();
  expect(dataOf(await ada.list(small.community))).toMatchObject([{ id, stickers: [{ id: made.id }] }]);
  expect((await fetch(made.imageUrl)).status).toBe(200);
});

test('refusals say what is wrong, and leave nothing behind', async () => {
  const [ada, ben] = [serviceOf('ada'), serviceOf('ben')];
  const { id } = dataOf(await ada.createPack(pack()));
  dataOf(await ada.addSticker(sticker(id)));
  const answers = await Promise.all([
    ada.createPack(pack({ canManage: false })),
    ada.createPack(pack({ name: '-é-' })),
    ada.createPack(pack({ name: 'team_moments' })),
    ada.addSticker(sticker(id, { title: '  ' })),
    ada.addSticker(sticker(id, { file: png(2 * 1024 ** 2 + 1) })),
    ada.addSticker(sticker(id)),
    ben.setPackEnabled({ ...management, packId: id, enabled: false }),
  ]);
  expect(answers.map(answer => !answer.ok && answer.error.code)).toEqual([
    'PERMISSION_DENIED',
    'STICKER_PACK_NAME_INVALID',
    'STICKER_PACK_NAME_TAKEN',
    'STICKER_INCOMPLETE',
    'STICKER_TOO_LARGE',
    'STICKER_NAME_TAKEN',
    'STICKER_PACK_UPDATE_FAILED',
  ]);
  expect(world.countRequests('DELETE /storage/v1/object/community-stickers')).toBe(1);
});
