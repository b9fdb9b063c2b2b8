import type { SupabaseClient } from '@supabase/supabase-js';
import { readOwnId } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { createStorageSigner, isSafeStoragePath, mostSignedPaths, signStoragePaths } from '../attachmentSigning.ts';
import type { SignedUrlCache } from '../signedUrlCache.ts';

/** Finds the addresses of files for the signed-in person, forty new ones at a time. */
export const createUrlResolver =
  (addresses: SignedUrlCache) =>
  async (client: SupabaseClient, storagePaths: readonly string[]): Promise<ServiceResult<Map<string, string>>> => {
    const userId = await readOwnId(client);
    if (!userId) return failure('AUTH_REQUIRED', 'Sign in before opening message attachments.');
    addresses.setUser(userId);
    const urls = new Map<string, string>();
    const paths = [...new Set(storagePaths.map(path => path.trim()).filter(isSafeStoragePath))];
    const missing = addresses.mergeCached(paths, urls);
    const unsigned = missing.filter(path => !addresses.getInFlight(userId, path)).slice(0, mostSignedPaths);
    const batch = signStoragePaths(createStorageSigner(client), unsigned);
    for (const path of unsigned) {
      void addresses.getOrStartInFlight(userId, path, async () => (await batch).get(path));
    }

    const signed = new Map<string, string>();
    await Promise.all(
      missing.map(async path => {
        const url = await addresses.getInFlight(userId, path);
        if (url) signed.set(path, url);
      }),
    );
    if (!addresses.isCurrentUser(userId)) {
      return failure('AUTH_REQUIRED', 'Your account changed while attachment access was being resolved.');
    }
    addresses.applyKnown(signed);
    return { ok: true, data: new Map([...urls, ...signed]) };
  };
