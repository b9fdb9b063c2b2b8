import type { Session, SupabaseClient } from '@supabase/supabase-js';
import { authLockName, isAuthLockWanted } from '../authLock.ts';
import type { DurableStorage } from '../durableSessionStore.ts';

/** The client renews a session that is closer to its end. */
const renewalMargin = 90_000;

/**
 * Changes the client: a session that is good for a while is read without the lock, as long as nothing in this page is
 * about to change it. Every request reads it, and a lock is granted only when the page has drawn what there is to draw.
 */
export function readSessionAtOnce(
  { auth }: Pick<SupabaseClient, 'auth'>,
  storageKey: string,
  storage: Pick<DurableStorage, 'getItem'>,
): void {
  const readLocked = auth.getSession.bind(auth);
  const isQuiet = () => isReady && !isAuthLockWanted(authLockName(storageKey));
  let isReady = false;
  void auth.initialize().then(() => {
    isReady = true;
  });

  auth.getSession = async () => {
    const text = isQuiet() ? await storage.getItem(storageKey) : null;
    const session: Session | null = text && JSON.parse(text);
    const isGood = session?.expires_at !== undefined && session.expires_at * 1_000 - Date.now() > renewalMargin;
    return isGood && isQuiet() ? { data: { session }, error: null } : readLocked();
  };
}
