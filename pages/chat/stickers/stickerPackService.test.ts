import { afterEach, beforeEach, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import type { PlainResult } from '#core/values/plainResult.ts';
import { small, smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { startSmallWorld } from '../../../local/backend/world/startSmallWorld.ts';
import { createFileService } from '../files/fileService.ts';
import { createStickerPackService, type NewSticker, type NewStickerPack } from './stickerPackService.ts';

let world: Awaited<ReturnType<typeof startSmallWorld>>;
beforeEach(async () => {
  world = await startSmallWorld();
});
afterEach(() => world.stop());

const files = createFileService(() => ({
  maxUploadBytes: 10 * 1024 ** 2,
  allowedMimeTypes: ['image/png', 'video/mp4'],
}));
const serviceOf = (name: 'ada' | 'ben') => createStickerPackService({ ...sampleBackend(world[name]), files });
const dataOf = <Data>(answer: PlainResult<Data>): Data => {
  if (answer.ok) return answer.data;
  throw new Error(answer.message);
};
const { ada: owner } = smallPeople;
const management = { communityId: small.community, canManage: true };
const pack = (changes: Partial<NewStickerPack> = {}): NewStickerPack => ({
  ...{ ...management, ownerId: owner.id, name: 'Team Moments!', description: 'x'.repeat(300) },
  ...changes,
});
const png = (bytes: number) =>
  new File([new Uint8Array([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]), new Uint8Array(bytes - 8)], 'a.png', {
    type: 'image/png',
  });
const sticker = (packId: string, changes: Partial<NewSticker> = {}): NewSticker => ({
  ...{ ...management, createdBy: owner.id, packId, name: 'ship it', title: ' Ship it ', file: png(2 * 1024 ** 2) },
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
});

test('refusals say what is wrong, and leave nothing behind', async () => {
  const [ada, ben] = [serviceOf('ada'), serviceOf('ben')];
  const { id } = dataOf(await ada.createPack(pack()));
  dataOf(await ada.addSticker(sticker(id)));
  const messages = await Promise.all([
    ada.createPack(pack({ canManage: false })),
    ada.createPack(pack({ name: '-é-' })),
    ada.createPack(pack({ name: 'team_moments' })),
    ada.addSticker(sticker(id, { title: '  ' })),
    ada.addSticker(sticker(id, { file: png(2 * 1024 ** 2 + 1) })),
    ada.addSticker(sticker(id)),
    ben.setPackEnabled({ ...management, packId: id, enabled: false }),
  ]);
  expect(messages.map(answer => !answer.ok && answer.message)).toEqual([
    'You do not have permission to manage sticker packs.',
    'Use 2-32 letters, numbers, or underscores for the pack name.',
    'Pack names must be unique in this community.',
    'Sticker name and title are required.',
    'Sticker images must be 2 MB or smaller.',
    'Sticker names must be unique in this community.',
    'Could not update sticker pack.',
  ]);
  expect(world.countRequests('DELETE /storage/v1/object/community-stickers')).toBe(1);
});
