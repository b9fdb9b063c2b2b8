import { ask } from '#core/backend/ask.ts';
import { isUnclear } from '#core/backend/keepRequestId.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { settleOnce } from '#core/backend/settle.ts';
import { uploadOnce } from '#core/backend/uploadOnce.ts';
import { forgetOrigin } from '#core/values/forgetOrigin.ts';
import { failure, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { FileService } from '../files/fileService.ts';
import { measurePicture } from '../files/measurePicture.ts';

/** The pictures that communities bring along: emojis and stickers. */
export interface ExpressionKind {
  readonly bucket: 'community-emojis' | 'community-stickers';
  readonly maxBytes: number;
  readonly refusals: { readonly type: ServiceFailure; readonly size: ServiceFailure; readonly upload: ServiceFailure };
}

/** Such pictures are drawn as they are, by the dozen: a few kilobytes can hold one that takes a window seconds. */
const mostPixels = 4_000_000;

/** How long an address of a picture works, in seconds. */
const lifetime = 3_600;

const extensions = new Map([
  ['image/png', 'png'],
  ['image/jpeg', 'jpg'],
  ['image/webp', 'webp'],
  ['image/gif', 'gif'],
]);

/** Answers the extension for the picture's name in storage. */
export async function checkExpressionImage(
  file: File,
  { maxBytes, refusals }: ExpressionKind,
  { validate, validateContent }: Pick<FileService, 'validate' | 'validateContent'>,
): Promise<ServiceResult<string>> {
  const verdict = validate(file);
  if (!verdict.ok) {
    return verdict.code === 'FILE_TOO_LARGE' ? failure('UPLOAD_TOO_LARGE', verdict.reason) : refusals.type;
  }
  if (file.size > maxBytes) return refusals.size;
  const content = await validateContent(file);
  const extension = content.ok && extensions.get(file.type);
  if (!extension) return refusals.type;
  const { width = 0, height = 0 } = await measurePicture(file);
  return width * height > mostPixels ? failure('PICTURE_TOO_LARGE') : { ok: true, data: extension };
}

/** Stores a row under the id that the page has chosen, so that it is found also when only the answer got lost. */
export async function storeRow<Row>(
  getClient: ServiceBackend['getClient'],
  table: string,
  {
    columns,
    row,
    refusal,
  }: { readonly columns: string; readonly row: { id: string }; readonly refusal: ServiceFailure },
): Promise<ServiceResult<Row>> {
  const stored = await ask(
    getClient,
    client => client.from(table).insert(row).select<string, Row>(columns).single(),
    refusal,
  );
  return settleOnce(stored, async () => {
    const found = await ask(
      getClient,
      client => client.from(table).select<string, Row>(columns).eq('id', row.id).single(),
      refusal,
    );
    return found.ok ? found.data : undefined;
  });
}

/** Stores a picture, then the row that tells of it. A picture that surely has no row does not stay. */
export async function storeExpression<Row>(
  getClient: ServiceBackend['getClient'],
  { bucket, refusals }: ExpressionKind,
  { path, file }: { readonly path: string; readonly file: File },
  tellOfIt: () => Promise<ServiceResult<Row>>,
): Promise<ServiceResult<Row>> {
  const options = { contentType: file.type, upsert: false };
  const stored = await ask(
    getClient,
    async client => uploadOnce(path, client.storage.from(bucket).upload(path, await forgetOrigin(file), options)),
    refusals.upload,
  );
  if (!stored.ok) return stored;
  const row = await tellOfIt();
  if (!row.ok && !isUnclear(row)) await getClient()?.storage.from(bucket).remove([path]);
  return row;
}

/** Whoever may not change a row is answered with none, and no error. */
export const readChanged = (rows: readonly unknown[]) => (rows.length ? rows : undefined);

/** Addresses that work for an hour, by path. A path without one is missing. */
export async function signExpressionImages(
  getClient: ServiceBackend['getClient'],
  { bucket }: ExpressionKind,
  paths: readonly (string | null)[],
): Promise<ReadonlyMap<string | null, string>> {
  const stored = paths.filter(path => path !== null);
  if (!stored.length) return new Map();
  const signed = await getClient()?.storage.from(bucket).createSignedUrls(stored, lifetime);
  return new Map(signed?.data?.flatMap(({ path, signedUrl }) => (path && signedUrl ? [[path, signedUrl]] : [])));
}
