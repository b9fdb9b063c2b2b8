import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { stored_files } from '#local/backend/core/files/fileStore.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small } from '#local/backend/world/smallWorld.ts';
import { createCommunityBrandingService } from './communityBrandingService.ts';
import { isControlledCommunityImageUrl } from './controlledImageUrl.ts';

const world = openSmallWorld();

const picture = (bytes: number, type = 'image/png') => new File([new Uint8Array(bytes)], 'picture', { type });
const megabyte = 1_048_576;

test.each([
  ['icon', picture(2 * megabyte), undefined],
  ['icon', picture(2 * megabyte + 1), 'BRANDING_ICON_TOO_LARGE'],
  ['banner', picture(6 * megabyte), undefined],
  ['banner', picture(0), 'BRANDING_BANNER_TOO_LARGE'],
  ['icon', picture(0, 'image/gif'), 'BRANDING_TYPE_INVALID'],
] as const)('a file as %s: %o', (kind, file, code) => {
  const verdict = createCommunityBrandingService(sampleBackend(world.ada)).validate(file, kind);
  expect(verdict).toMatchObject(code ? { error: { code } } : { ok: true });
});

test('an uploaded picture has an address that can be saved, until it is removed', async () => {
  const backend = sampleBackend(world.ada);
  const { upload, remove } = createCommunityBrandingService(backend);
  const uploaded = await upload(small.community, 'icon', picture(10));
  const { url, storagePath = '' } = uploaded.ok ? uploaded.data : { url: '' };
  expect((await fetch(url)).headers.get('content-type')).toBe('image/png');
  const elsewhere = new URL('/storage/v1/object/public/', url).href;
  expect(
    [url, `${elsewhere}other/x.png`, url.replace('community-branding/', 'community-branding/../other/'), 'x'].map(
      address => isControlledCommunityImageUrl(backend, address),
    ),
  ).toEqual([true, false, false, false]);
  await remove(storagePath);
  expect((await fetch(url)).ok).toBe(false);
});

test('a canceled upload leaves nothing behind', async () => {
  const { upload } = createCommunityBrandingService(sampleBackend(world.ada));
  const canceling = new AbortController();
  const onProgress = ({ stage }: { stage: string }) => stage === 'uploading' && canceling.abort();
  const answer = await upload(small.community, 'icon', picture(10), { onProgress, signal: canceling.signal });
  expect(answer).toMatchObject({ error: { code: 'UPLOAD_CANCELED' } });
  expect(world.db(stored_files).where()).toEqual([]);
});

test('people without the right to manage a community cannot dress it', async () => {
  const answer = await createCommunityBrandingService(sampleBackend(world.ben)).upload(
    small.community,
    'banner',
    picture(10),
  );
  expect(answer).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
});
