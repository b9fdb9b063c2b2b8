/*
 * Drives uploading, scanning, sending and listing of attachments against a local backend. `open`
 * builds both services for one person's client, `attach` uploads and scans a picture as that
 * person, and `send` puts the scanned files into a message by Ben. That order matters, since a
 * listing returns only files that passed their scan and are attached to a message. Several tests
 * count the requests that the backend received, to show that signing is shared and that refused
 * uploads don't get as far as storage.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { createAttachmentService } from './attachmentService.ts';
import { createSignedUrlCache } from './signedUrlCache.ts';
import { createUploadService } from './uploadService.ts';

const world = openSmallWorld({ each: true });

const place = { communityId: small.community, channelId: small.general };
/**
 * Only the first four bytes of a PNG: enough here, because `open` accepts each file unchecked.
 * Capitals, spaces and brackets in the name are there for the first test, which expects
 * `my-cat-1.png`.
 */
const picture = new File([new Uint8Array([0x89, 0x50, 0x4e, 0x47])], 'My Cat (1).PNG', { type: 'image/png' });

function open(client: SupabaseClient, areDisabled = () => false, clock = Date.now) {
  const backend = sampleBackend(client);
  // Both checks of the file service are replaced by ones that accept everything, so a test's
  // outcome depends on the backend and not on the limits of the configuration.
  const files = { validate: () => ({ ok: true }) as const, validateContent: async () => ({ ok: true }) as const };
  const uploads = createUploadService({ ...backend, files, areDisabled });
  // Each call of `open` gets a cache of its own, so what Ben's service has signed doesn't help
  // Ada's. The clock can be replaced to let addresses grow old.
  const attachments = createAttachmentService({ ...backend, addresses: createSignedUrlCache(clock) });
  return { uploads, attachments };
}

async function attach({ uploads, attachments }: ReturnType<typeof open>): Promise<string> {
  const upload = dataOf(await uploads.uploadImageAttachment({ ...place, file: picture }));
  const { id } = dataOf(await attachments.createPendingAttachmentMetadata({ upload }));
  // The scan has to pass before the id is handed out; otherwise a later listing would lack the
  // file and the test would fail far from the cause.
  expect(await attachments.completePendingAttachmentSafetyCheck(id)).toEqual({ ok: true, data: 'clean' });
  return id;
}

async function send(attachmentIds: string[]): Promise<string> {
  const [message] = (await call(world.ben, 'send_text_message_idempotent', {
    target_community_id: small.community,
    target_channel_id: small.general,
    message_body: 'Look',
    target_attachment_ids: attachmentIds,
  })) as { id: string }[];
  return message!.id;
}

/**
 * A request that fails counts as "can't load" instead of throwing, so a test fails at its own
 * expectation.
 */
const canLoad = async (url: string | null) => (await fetch(url ?? 'about:blank').catch(() => null))?.ok ?? false;

test('a picture goes from its owner’s device to everybody who reads the channel', async () => {
  const ben = open(world.ben);
  const upload = dataOf(await ben.uploads.uploadImageAttachment({ ...place, file: picture }));
  expect(upload.fileName).toBe('my-cat-1.png');
  expect(upload.thumbnailStoragePath).toMatch(/\/thumbnails\/[^/]+\.png\.webp$/);

  const messageId = await send([await attach(ben)]);
  // Ada reads with her own client, so this also shows that somebody other than the uploader may
  // see the file.
  const [seen] = dataOf(await open(world.ada).attachments.listForMessages([messageId]));
  expect(seen).toMatchObject({ messageId, status: 'attached', uploaderId: smallPeople.ben.id });
  expect(await canLoad(seen!.publicUrl)).toBe(true);
});

test('the last pictures of a page have addresses, and each further one gets it when asked for', async () => {
  const ben = open(world.ben);
  const pages: string[] = [];
  // Eleven messages with four pictures each make 44, four more than the forty that are signed at
  // once. The messages are sent one after another, so `pages` runs from the oldest to the latest.
  for (let message = 0; message < 11; message += 1) {
    pages.push(await send(await Promise.all(Array.from({ length: 4 }, () => attach(ben)))));
  }
  const { attachments } = open(world.ada);
  const found = dataOf(await attachments.listForMessages(pages));
  const withoutAddress = found.filter(attachment => !attachment.publicUrl);
  expect([found.length, withoutAddress.length]).toEqual([44, 4]);
  // Addresses go to the latest messages first, so the four pictures left over all belong to the
  // oldest message.
  expect(new Set(withoutAddress.map(attachment => attachment.messageId))).toEqual(new Set([pages[0]]));
  const url = await attachments.createVerifiedAttachmentUrl(withoutAddress[0]!.storagePath);
  expect(await canLoad(dataOf(url))).toBe(true);
});

test('a picture that no window could draw is refused, and a large one comes small into lists', async () => {
  const ben = open(world.ben);
  const scan = async (width: number, height: number) => {
    // Draws a real PNG, because the size of the picture decides what happens here and the four
    // bytes of `picture` have none.
    const content = await sharp({ create: { width, height, channels: 3, background: 'white' } })
      .png()
      .toBuffer();
    const file = new File([new Uint8Array(content)], 'wall.png', { type: 'image/png' });
    const upload = dataOf(await ben.uploads.uploadImageAttachment({ ...place, file }));
    const { id } = dataOf(await ben.attachments.createPendingAttachmentMetadata({ upload }));
    return { id, answer: await ben.attachments.completePendingAttachmentSafetyCheck(id) };
  };
  // 8,000 by 5,000 are 40 million pixels and are refused; the 4.5 million of 3,000 by 1,500 pass.
  expect((await scan(8_000, 5_000)).answer).toMatchObject({ error: { code: 'PICTURE_TOO_LARGE' } });
  const [large, small] = [await scan(3_000, 1_500), await scan(300, 150)];
  const messageId = await send([large.id, small.id]);
  // A clock that the test sets by hand, so that the cache ages without waiting.
  let now = 0;
  const ada = open(world.ada, undefined, () => now);
  const [seen, other] = dataOf(await ada.attachments.listForMessages([messageId]));
  // The files come in the order of their creation, the large one first. The picture of 300 by 150
  // gets no small version, hence the null.
  expect([seen, other]).toMatchObject([
    { width: 3_000, height: 1_500 },
    { width: 300, height: 150, thumbnailUrl: null },
  ]);
  const shown = await (await fetch(seen!.thumbnailUrl!)).arrayBuffer();
  // The proportions are kept: 3,000 by 1,500 brought to a width of 1,280 gives a height of 640.
  expect(await sharp(shown).metadata()).toMatchObject({ width: 1_280, height: 640 });

  // Counts only requests with this file's path in their address. Supabase sends the paths of a
  // batch in the body, so batches don't show up here.
  const countSigned = () => world.countRequests(`/object/sign/message-attachments/${seen!.storagePath}`);
  expect(countSigned()).toBe(1);
  // An address lasts an hour, so one signed at minute 0 can't serve at minute 80. Both later
  // listings together may cost one more signing, which makes two.
  for (const minutes of [40, 80]) {
    now = minutes * 60_000;
    await ada.attachments.listForMessages([messageId]);
  }
  expect(countSigned()).toBe(2);
});

test('everybody who asks for one address at once shares its signing', async () => {
  const { attachments } = open(world.ada);
  const messageId = await send([await attach(open(world.ben))]);
  const [picked] = dataOf(await attachments.listForMessages([messageId]));
  // The listing above has already signed something, so only the growth from here on counts.
  const before = world.countRequests('/object/sign/');
  const ask = () => attachments.createVerifiedAttachmentUrl(picked!.storagePath, { forceRefresh: true });
  // Two forced refreshes and a listing start together and have to be served by one request.
  await Promise.all([ask(), ask(), attachments.listForMessages([messageId])]);
  expect(world.countRequests('/object/sign/')).toBe(before + 1);
});

test('whoever signs in while a file is uploaded does not get it', async () => {
  // The result carries Ben's id. Handing it to Ada's service plays a change of session between the
  // upload and the saving of its row.
  const upload = dataOf(await open(world.ben).uploads.uploadImageAttachment({ ...place, file: picture }));
  const answer = await open(world.ada).attachments.createPendingAttachmentMetadata({ upload });
  expect(answer).toMatchObject({ ok: false, error: { code: 'AUTH_REQUIRED' } });
});

test('an upload that is canceled, refused or turned off leaves no file behind', async () => {
  const { uploads } = open(world.ben);
  const canceling = new AbortController();
  const stored = () => world.countRequests('PUT /storage/v1/object/upload/sign');
  const refusalOf = async (answer: ReturnType<typeof uploads.uploadImageAttachment>) => {
    const result = await answer;
    return result.ok ? undefined : result.error;
  };
  // Cancels at the first report of progress, when the upload is already under way.
  const onProgress = () => canceling.abort();
  const upload = { ...place, file: picture, signal: canceling.signal, onProgress };
  expect(await refusalOf(uploads.uploadImageAttachment(upload))).toMatchObject({ code: 'UPLOAD_CANCELED' });
  // One upload was prepared and one deletion followed, so the canceled file was cleared away.
  expect([stored(), world.countRequests('DELETE /storage/v1/object/message-attachments')]).toEqual([1, 1]);

  const refused = { ...place, channelId: small.news, file: picture };
  expect(await refusalOf(uploads.uploadImageAttachment(refused))).toMatchObject({ code: 'MESSAGE_SEND_FORBIDDEN' });
  const stranger = { ...place, file: picture, userId: smallPeople.ada.id };
  expect(await refusalOf(uploads.uploadImageAttachment(stranger))).toMatchObject({ code: 'AUTH_REQUIRED' });
  const turnedOff = open(world.ben, () => true).uploads;
  expect(await refusalOf(turnedOff.uploadImageAttachment({ ...place, file: picture }))).toEqual({
    code: 'FEATURE_PAUSED',
  });
  // Still the one from the canceled upload: the forbidden channel, the other person's id and the
  // paused feature each stopped before an upload address was asked for.
  expect(stored()).toBe(1);
});

// The first three break a rule of `isSafeStoragePath`: two dots, a leading slash and a scheme. The
// last is well formed but belongs to no file, so it fails only when no address comes back.
test.each([
  ['../secret', 'VALIDATION_ERROR'],
  ['/etc', 'VALIDATION_ERROR'],
  ['https://elsewhere.test/cat.png', 'VALIDATION_ERROR'],
  ['community/channel/pending/cat.png', 'ATTACHMENT_SCAN_FAILED'],
])('the path %s is refused with %s', async (path, code) => {
  const answer = await open(world.ben).attachments.createVerifiedAttachmentUrl(path);
  expect(answer).toMatchObject({ ok: false, error: { code } });
});
