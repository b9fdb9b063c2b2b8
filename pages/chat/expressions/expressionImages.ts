import type { SupabaseClient } from '@supabase/supabase-js';
import { type PlainResult, refusal } from '#core/values/plainResult.ts';
import type { FileService } from '../files/fileService.ts';

/** The pictures that communities bring along: emojis and stickers. */
export interface ExpressionKind {
  readonly bucket: 'community-emojis' | 'community-stickers';
  readonly maxBytes: number;
  readonly refusals: { readonly size: string; readonly type: string; readonly upload: string };
}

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
): Promise<PlainResult<string>> {
  const verdict = validate(file);
  if (!verdict.ok) return refusal(verdict.reason);
  if (file.size > maxBytes) return refusal(refusals.size);
  const content = await validateContent(file);
  if (!content.ok) return refusal(content.reason);
  const extension = extensions.get(file.type);
  return extension ? { ok: true, data: extension } : refusal(refusals.type);
}

/** Stores a picture, then the row that tells of it. Without the row the picture does not stay. */
export async function storeExpression<Row>(
  client: SupabaseClient,
  { bucket, refusals }: ExpressionKind,
  picture: { readonly path: string; readonly file: File },
  storeRow: () => PromiseLike<PlainResult<Row>>,
): Promise<PlainResult<Row>> {
  const storage = client.storage.from(bucket);
  const { error } = await storage.upload(picture.path, picture.file, { contentType: picture.file.type, upsert: false });
  if (error) return refusal(refusals.upload);
  const row = await storeRow();
  if (!row.ok) await storage.remove([picture.path]);
  return row;
}

/** Addresses that work for an hour, by path. A path without one is missing. */
export async function signExpressionImages(
  client: SupabaseClient,
  { bucket }: ExpressionKind,
  paths: readonly (string | null)[],
): Promise<ReadonlyMap<string | null, string>> {
  const stored = paths.filter(path => path !== null);
  if (!stored.length) return new Map();
  const { data } = await client.storage.from(bucket).createSignedUrls(stored, lifetime);
  return new Map(data?.flatMap(({ path, signedUrl }) => (path && signedUrl ? [[path, signedUrl]] : [])));
}

/** For the demo data, which has no storage. Undefined when the file can't be read. */
export async function readAsDataUrl(file: File): Promise<string | undefined> {
  const { promise, resolve } = Promise.withResolvers<string | undefined>();
  const reader = new FileReader();
  reader.onload = () => resolve(String(reader.result));
  reader.onerror = () => resolve(undefined);
  reader.readAsDataURL(file);
  return promise;
}
