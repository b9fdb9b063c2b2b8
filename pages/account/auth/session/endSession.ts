import type { SupabaseClient } from '@supabase/supabase-js';
import { loggingService } from '#core/logging/loggingService.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { clientStorageOf } from './clientStorage.ts';

/**
 * Signs this device out, whatever the network does: the client alone would first renew an expired token, for up to half
 * a minute, and whoever closed the window meanwhile would still be signed in.
 */
export async function endSession(client: SupabaseClient): Promise<void> {
  const { storage, storageKey } = clientStorageOf(client);
  const token = readToken(await storage.getItem(storageKey));
  await storage.removeItem(storageKey);
  await client.auth.signOut({ scope: 'local' });
  if (!token) return;
  const { error } = await client.auth.admin.signOut(token, 'local');
  if (error) loggingService.logWarn('The server could not be told of a sign-out.', { error }, 'auth');
}

function readToken(stored: string | null): string | null {
  const session: unknown = JSON.parse(stored ?? 'null');
  return isRecord(session) && typeof session.access_token === 'string' ? session.access_token : null;
}
