import type { SupabaseClient } from '@supabase/supabase-js';
import { keepChannel } from './keepChannel.ts';

export interface ProfileListener {
  /** `changedAt` is the backend's time, as are those in the row. */
  onChange(row: Readonly<Record<string, unknown>>, changedAt: string): void;
  /** What changed before, or in the time between, has to be asked for. */
  onJoined?(isReturn: boolean): void;
}

interface Following {
  readonly listeners: Set<ProfileListener>;
  leave(): void;
}

const followings = new WeakMap<SupabaseClient, Following>();

/** Hears of every profile that changes. However many listen, the page has one subscription for it. */
export function followProfiles(client: SupabaseClient, listener: ProfileListener): () => void {
  const following = followings.get(client) ?? open(client);
  followings.set(client, following);
  following.listeners.add(listener);
  return () => {
    following.listeners.delete(listener);
    if (following.listeners.size || followings.get(client) !== following) return;
    followings.delete(client);
    following.leave();
  };
}

function open(client: SupabaseClient): Following {
  const listeners = new Set<ProfileListener>();
  const leave = keepChannel(client, {
    name: 'profile-media:centralized:v1',
    listen: channel =>
      void channel.on('postgres_changes', { event: 'UPDATE', schema: 'public', table: 'profiles' }, change => {
        for (const listener of listeners) listener.onChange(change.new, change.commit_timestamp);
      }),
    onJoined(_, isReturn) {
      for (const listener of listeners) listener.onJoined?.(isReturn);
    },
  });
  return { listeners, leave };
}
