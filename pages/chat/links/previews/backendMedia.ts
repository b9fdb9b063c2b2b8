import type { SupabaseClient } from '@supabase/supabase-js';

/** Whether an address belongs to a file in one of these buckets of the client's own backend. */
export function isStorageUrl(
  { storage }: Pick<SupabaseClient, 'storage'>,
  url: string,
  buckets: readonly string[],
  ways: readonly ('public' | 'sign')[] = ['public', 'sign'],
): boolean {
  const address = URL.parse(url);
  if (!address || address.username || address.password || address.hash) return false;
  const { origin, pathname } = new URL(storage.from('any').getPublicUrl('any').data.publicUrl);
  const prefix = pathname.slice(0, pathname.indexOf('/object/'));
  if (address.origin !== origin || !address.pathname.startsWith(`${prefix}/`)) return false;
  const [, way, bucket] =
    /^\/(?:object|render\/image)\/([^/]+)\/([^/]+)\/./.exec(address.pathname.slice(prefix.length)) ?? [];
  return ways.some(allowed => allowed === way) && buckets.includes(bucket ?? '');
}

/** Null when the file can't be shown. */
export async function signMedia(
  client: Pick<SupabaseClient, 'storage'>,
  bucket: string,
  path: string,
  seconds: number,
): Promise<string | null> {
  const { data } = await client.storage.from(bucket).createSignedUrl(path, seconds);
  return data && isStorageUrl(client, data.signedUrl, [bucket], ['sign']) ? data.signedUrl : null;
}
