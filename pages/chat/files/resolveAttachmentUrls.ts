import type { SupabaseClient } from '@supabase/supabase-js';
import {
  createStorageSigner,
  isSafeStoragePath,
  mostSignedPaths,
  signStoragePaths,
  usualLifetime,
} from './attachmentSigning.ts';
import type { SignedUrlCache } from './signedUrlCache.ts';

/** In seconds. */
interface Lifetime {
  readonly lifetime?: number;
  /** For how long an address is given out again, where that is shorter than it works. */
  readonly reuse?: number;
}

/** Finds the addresses of files, forty new ones at a time. */
export const createUrlResolver =
  (addresses: SignedUrlCache, bucket?: string, { lifetime = usualLifetime, reuse = lifetime }: Lifetime = {}) =>
  async (client: SupabaseClient, storagePaths: readonly string[]): Promise<Map<string, string>> => {
    const urls = new Map<string, string>();
    const paths = [...new Set(storagePaths.map(path => path.trim()).filter(isSafeStoragePath))];
    const missing = addresses.mergeCached(paths, urls);
    const unsigned = missing.filter(path => !addresses.getInFlight(path)).slice(0, mostSignedPaths);
    const batch = signStoragePaths(createStorageSigner(client, bucket), unsigned, { ttlSeconds: lifetime });
    for (const path of unsigned) {
      void addresses.getOrStartInFlight(path, async () => (await batch).get(path));
    }

    const signed = new Map<string, string>();
    await Promise.all(
      missing.map(async path => {
        const url = await addresses.getInFlight(path);
        if (url) signed.set(path, url);
      }),
    );
    addresses.applyKnown(signed, reuse);
    return new Map([...urls, ...signed]);
  };
