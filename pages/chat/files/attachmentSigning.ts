/*
 * Decides which storage paths are acceptable and turns them into signed addresses with a limited
 * lifetime. `signStoragePaths` cleans its paths, asks a `StorageSigner` for all of them in one
 * request and then tries the missing ones singly. `createStorageSigner` provides such a signer on
 * top of Supabase storage. A failed request doesn't reject; its paths are simply absent from the
 * map.
 */
import type { SupabaseClient } from '@supabase/supabase-js';

export const attachmentBucket = 'message-attachments';
/** How many paths the backend signs at once. */
export const mostSignedPaths = 40;
/** In seconds. */
export const usualLifetime = 3_600;
const longestPath = 1_024;

/** Whether a page may ask for an address of this path. */
export function isSafeStoragePath(value: unknown): value is string {
  // Anything but a string becomes empty and is refused below. The check looks at the trimmed text
  // but leaves the value as it is, so callers trim for themselves.
  const path = typeof value === 'string' ? value.trim() : '';
  // Looks for these parts anywhere in the path, so `a..b.png` is refused as well as `../b.png`.
  const isPlain = !['..', '\\', '://', '\0'].some(part => path.includes(part));
  return path !== '' && path.length <= longestPath && isPlain && !path.startsWith('/');
}

/**
 * Trims before removing duplicates, so ` a/b.png` and `a/b.png` count once. Null and undefined
 * drop out at the check.
 */
const cleanPaths = (paths: readonly (string | null | undefined)[]): string[] => [
  ...new Set(paths.map(path => path?.trim()).filter(isSafeStoragePath)),
];

interface SignableAttachment {
  readonly storagePath?: string | null | undefined;
  readonly originalUrl?: string | null | undefined;
}

/** The paths of files that have no address yet, as many as can be signed at once. */
export const collectUnsignedAttachmentPaths = (attachments: readonly SignableAttachment[]): string[] =>
  cleanPaths(attachments.map(({ originalUrl, storagePath }) => (originalUrl ? null : storagePath))).slice(
    0,
    mostSignedPaths,
  );

interface SignedPath {
  readonly path: string | null;
  readonly signedUrl: string | null;
  readonly error: unknown;
}

export interface StorageSigner {
  createSignedUrls(paths: string[], ttlSeconds: number): Promise<readonly SignedPath[]>;
  createSignedUrl(path: string, ttlSeconds: number): Promise<{ readonly signedUrl: string } | null>;
}

export function createStorageSigner(
  { storage }: Pick<SupabaseClient, 'storage'>,
  bucket = attachmentBucket,
): StorageSigner {
  const files = storage.from(bucket);
  return {
    // Supabase reports failures beside the data instead of throwing. The error is dropped and an
    // empty list returned, which sends each path to the single attempts.
    createSignedUrls: async (paths, ttlSeconds) => (await files.createSignedUrls(paths, ttlSeconds)).data ?? [],
    createSignedUrl: async (path, ttlSeconds) => (await files.createSignedUrl(path, ttlSeconds)).data,
  };
}

interface SigningOptions {
  readonly ttlSeconds?: number;
  readonly signal?: AbortSignal;
}

/** Addresses of at most forty paths. What can't be signed is missing from the answer. */
export async function signStoragePaths(
  signer: StorageSigner,
  paths: readonly string[],
  { ttlSeconds = usualLifetime, signal }: SigningOptions = {},
): Promise<Map<string, string>> {
  const urls = new Map<string, string>();
  // Paths past the fortieth are dropped without notice, so callers have to order them by
  // importance or split them.
  const wanted = cleanPaths(paths).slice(0, mostSignedPaths);
  if (!wanted.length || signal?.aborted) return urls;
  const signed = await signer.createSignedUrls(wanted, ttlSeconds).catch(() => []);
  // Checked again after waiting, so that an abort doesn't set off the single requests.
  if (signal?.aborted) return urls;
  // A batch can succeed in part: a path with an error of its own is left out and retried below.
  for (const { path, signedUrl, error } of signed) if (path && signedUrl && !error) urls.set(path, signedUrl);
  const missed = wanted.filter(path => !urls.has(path));
  await Promise.all(
    missed.map(async path => {
      // Each attempt catches its own failure; otherwise one rejection would make `Promise.all`
      // reject and lose the addresses already found.
      const single = await signer.createSignedUrl(path, ttlSeconds).catch(() => null);
      if (single?.signedUrl && !signal?.aborted) urls.set(path, single.signedUrl);
    }),
  );
  return urls;
}
