import type { SupabaseClient } from '@supabase/supabase-js';

interface ClientStorage {
  readonly storage: {
    getItem(key: string): string | null | Promise<string | null>;
    removeItem(key: string): void | Promise<void>;
  };
  readonly storageKey: string;
}

/** Where a client keeps its session, and after the same key the verifiers of its sign-ins. It has no call that tells. */
export function clientStorageOf({ auth }: SupabaseClient): ClientStorage {
  const { storage, storageKey } = auth as unknown as Partial<ClientStorage>;
  if (!storage || !storageKey) throw new Error('AUTH_SDK_STORAGE_MISSING');
  return { storage, storageKey };
}
