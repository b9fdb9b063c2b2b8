import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { digestBytes } from '#core/values/digest.ts';
import {
  digest,
  exactRecord,
  flag,
  id,
  instant,
  list,
  one,
  optional,
  record,
  text,
  type ValueOf,
  wholeNumber,
  written,
} from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Fresh } from '../contract/businessCalls.ts';
import { createPersonCalls } from '../contract/createPersonCalls.ts';
import { type Pages, readPages } from '../contract/readPages.ts';
import { largestPicture, pictureBucket, picturePath, pictureTypes } from './pictureUpload.ts';

const upload = exactRecord({
  uploadId: id,
  mediaId: id,
  organizationId: id,
  productId: id,
  state: text(40),
  version: written('a version', value => /^[1-9]\d{0,18}$/.test(value)),
  declaration: exactRecord({
    mimeType: one(...pictureTypes),
    sizeBytes: wholeNumber(1, largestPicture),
    sha256: digest,
  }),
  uploadExpiresAt: instant,
  createdAt: instant,
  updatedAt: instant,
  safety: text(40),
  width: optional(wholeNumber(1)),
  height: optional(wholeNumber(1)),
  failureCode: optional(text(100)),
});

/** A picture that was brought, with what the checks have found. */
export type ProductMediaUpload = ValueOf<typeof upload>;

const listReply = record({
  organizationId: id,
  productId: id,
  items: list(upload, 50),
  hasMore: flag,
  nextCursor: optional(exactRecord({ createdAt: instant, uploadId: id })),
});

interface ListedPage {
  readonly items: readonly ProductMediaUpload[];
  readonly nextCursor: string | null;
}

const place = record({
  data: record({
    requestId: id,
    upload,
    transfer: record({ bucket: one(pictureBucket), objectKey: text(1_000), token: text(16_384) }),
  }),
});

const finished = record({ applied: record({ requestId: id, uploadId: id }), current: upload });

export interface ProductPlace {
  readonly organizationId: string;
  readonly productId: string;
}

export const uploadsPerPage = 12;
/** In seconds. */
const addressLife = 3_600;
/** In milliseconds: some backends let nobody see what waits there, others are only busy. */
const nextTry = 60_000;
const notPicture = failure('FILE_INVALID', 'The file is no picture that products can have.');
const unreadable = failure('INVALID_RESPONSE', 'A reply about pictures is about other ones.');
const unkept = failure('INVALID_RESPONSE', 'The backend kept no place for a picture.');
const unsent = failure('UPLOAD_FAILED', 'A picture did not reach the backend.');

/** May be added to a product. */
export const isReady = ({ state, safety }: ProductMediaUpload): boolean =>
  state === 'ready_for_review' && safety === 'clean';
/** Its checks go on. */
export const isChecked = ({ state }: ProductMediaUpload): boolean => state === 'queued' || state === 'processing';

/** Pictures of products, from the computer of whoever writes them to the backend, which looks at each before others do. */
export function createProductMediaService({ getClient }: Pick<ServiceBackend, 'getClient'>, now = serverClock.now) {
  const { read, change } = createPersonCalls({ getClient }, 'businessProductMedia', now);

  /** The same request gets the same place, with a new permission to fill it. */
  function keepPlace(
    { organizationId, productId }: ProductPlace,
    requestId: string,
    file: ProductMediaUpload['declaration'],
  ) {
    const body = { organizationId, productId, requestId, file };
    return ask(
      getClient,
      ({ functions }) => functions.invoke<unknown>('business-product-media-upload-session', { body }),
      unkept,
      reply => {
        const found = readReply(place, reply)?.data;
        const isWanted =
          found?.requestId === requestId &&
          found.upload.declaration.sha256 === file.sha256 &&
          found.transfer.objectKey === picturePath({ ...found.upload, ...found.upload.declaration });
        return isWanted ? found : undefined;
      },
    );
  }

  /** Answers the id under which the backend knows what has arrived. */
  async function send(product: ProductPlace, file: File, placeId: string): Promise<ServiceResult<string>> {
    const mimeType = pictureTypes.find(type => type === file.type);
    if (!mimeType || !file.size || file.size > largestPicture) return notPicture;
    const content = await file.arrayBuffer().catch(() => undefined);
    if (!content) return notPicture;
    const sha256 = await digestBytes(content);
    const kept = await keepPlace(product, placeId, { mimeType, sizeBytes: file.size, sha256 });
    if (!kept.ok) return kept;
    const { upload, transfer } = kept.data;
    const options = { contentType: mimeType, upsert: false };
    const sent = await ask(
      getClient,
      ({ storage }) =>
        storage.from(pictureBucket).uploadToSignedUrl(transfer.objectKey, transfer.token, content, options),
      unsent,
    );
    // It is there already when only the answer was lost.
    return sent.ok || sent.error.code === 'CONFLICT' ? { ok: true, data: upload.uploadId } : sent;
  }

  return {
    /** What was brought for a product, the newest first. */
    listUploads: (product: ProductPlace, pages: number): Promise<ServiceResult<Fresh<Pages<ListedPage>> | null>> =>
      readPages(pages, async cursor => {
        const { createdAt = null, uploadId = null } = cursor ? (JSON.parse(cursor) as Record<string, string>) : {};
        const wanted = {
          target_organization_id: product.organizationId,
          target_product_id: product.productId,
          target_before_created_at: createdAt,
          target_before_upload_id: uploadId,
          target_limit: uploadsPerPage,
        };
        const answer = await read('list_business_product_owner_media_v1', wanted, listReply);
        if (!answer.ok) return answer;
        const { organizationId, productId, items, nextCursor } = answer.data.data;
        if (organizationId !== product.organizationId || productId !== product.productId) return unreadable;
        const data = { items, nextCursor: nextCursor && JSON.stringify(nextCursor) };
        return { ok: true, data: { data, until: answer.data.until } };
      }),

    /** Answers what brings the file. After a failure the same goes on where it stopped, and never brings it twice. */
    bring(product: ProductPlace, file: File): () => Promise<ServiceResult<ProductMediaUpload>> {
      const begin = () => ({ placeId: crypto.randomUUID(), finishId: crypto.randomUUID(), uploadId: '' });
      let attempt = begin();
      async function goOn(): Promise<ServiceResult<ProductMediaUpload>> {
        // The backend keeps a place only until it has been asked to check what lies there.
        if (!attempt.uploadId) {
          const sent = await send(product, file, attempt.placeId);
          if (!sent.ok) return sent;
          attempt.uploadId = sent.data;
        }
        const wanted = { target_upload_id: attempt.uploadId, target_request_id: attempt.finishId };
        const answer = await change('finalize_business_product_media_upload_v1', wanted, finished);
        if (!answer.ok) return answer;
        const { applied, current } = answer.data;
        const isWanted =
          applied.requestId === attempt.finishId &&
          applied.uploadId === attempt.uploadId &&
          current.uploadId === attempt.uploadId &&
          current.productId === product.productId;
        return isWanted ? { ok: true, data: current } : unreadable;
      }
      return async () => {
        const answer = await goOn();
        if (!answer.ok && answer.error.code === 'UPLOAD_EXPIRED') attempt = begin();
        return answer;
      };
    },

    /** Where pictures of a product can be seen by those who write it, by their ids. Others have none. */
    async findAddresses(
      product: ProductPlace,
      mediaIds: readonly string[],
    ): Promise<ServiceResult<Fresh<ReadonlyMap<string, string>>>> {
      // A draft doesn't say of which type its pictures are, so that two of three aren't there.
      const places = mediaIds.flatMap(mediaId =>
        pictureTypes.map(mimeType => ({ mediaId, path: picturePath({ ...product, mediaId, mimeType }) })),
      );
      const reply = await getClient()
        ?.storage.from(pictureBucket)
        .createSignedUrls(
          places.map(({ path }) => path),
          addressLife,
        );
      const found = new Map(reply?.data?.map(({ path, signedUrl }) => [path, signedUrl]));
      const addresses = new Map(
        places.flatMap(({ mediaId, path }) => {
          const address = found.get(path);
          return address ? [[mediaId, address] as const] : [];
        }),
      );
      const life = reply?.data ? addressLife * 1_000 : nextTry;
      return { ok: true, data: { data: addresses, until: now() + life } };
    },
  };
}

export const productMediaService = createProductMediaService(serviceBackend);
