import type { SupabaseClient } from '@supabase/supabase-js';
import { getSupabaseClient } from '../backend/supabaseClient.ts';
import { followProfiles } from './followProfiles.ts';

/** What the profiles' media know how to do when somebody changes a picture. */
interface ProfileMediaCache {
  invalidate(userId: string): void;
  resolve(userId: string, options: { force: true }): unknown;
  refreshTracked(): unknown;
}

/** Keeps everybody's pictures up to date while somebody is signed in. */
export interface ProfileMediaChangeListener {
  start(cache: ProfileMediaCache): void;
  stop(): void;
}

export function createProfileMediaChangeListener(getClient: () => SupabaseClient | null): ProfileMediaChangeListener {
  let stop: (() => void) | undefined;
  return {
    start(cache) {
      stop ??= follow(getClient(), cache);
    },
    stop() {
      stop?.();
      stop = undefined;
    },
  };
}

export const profileMediaChangeListener = createProfileMediaChangeListener(getSupabaseClient);

function follow(client: SupabaseClient | null, cache: ProfileMediaCache): () => void {
  if (!client) return () => {};
  let leave: (() => void) | undefined;
  // The first event tells of the session that is there already.
  const { data } = client.auth.onAuthStateChange((event, session) => {
    if (event === 'SIGNED_OUT') {
      leave?.();
      leave = undefined;
    } else if (session) leave ??= listen(client, cache);
  });
  return () => {
    data.subscription.unsubscribe();
    leave?.();
  };
}

const listen = (client: SupabaseClient, cache: ProfileMediaCache): (() => void) =>
  followProfiles(client, {
    onChange({ id }) {
      if (typeof id !== 'string') return;
      cache.invalidate(id);
      cache.resolve(id, { force: true });
    },
    onJoined: () => cache.refreshTracked(),
  });
