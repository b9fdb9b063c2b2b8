import { createClient, type SupabaseClient } from '@supabase/supabase-js';
import { createTimeoutFetch } from '#core/backend/timeoutFetch.ts';
import { clientStorageOf } from '../session/clientStorage.ts';

/**
 * A client beside the page's own: it keeps its session in memory, and nobody else hears of it. For links with a code it
 * knows the verifier that the page's client made when it asked for the mail.
 */
export function openSeparateClient(main: SupabaseClient, { url, anonKey }: { url: string; anonKey: string }) {
  const { storage, storageKey: mainKey } = clientStorageOf(main);
  const storageKey = `mail-link-${crypto.randomUUID()}`;
  const own = new Map<string, string>();
  return createClient(url, anonKey, {
    global: { fetch: createTimeoutFetch() },
    auth: {
      storageKey,
      flowType: 'pkce',
      autoRefreshToken: false,
      detectSessionInUrl: false,
      storage: {
        getItem: key => own.get(key) ?? (key === storageKey ? null : storage.getItem(key.replace(storageKey, mainKey))),
        setItem: (key, value) => void own.set(key, value),
        removeItem: key => void own.delete(key),
      },
    },
  });
}
