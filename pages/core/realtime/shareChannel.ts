import type { SupabaseClient } from '@supabase/supabase-js';

interface Shared<Listener> {
  readonly listeners: Set<Listener>;
  leave(): void;
}

/**
 * However many listen, the page has one subscription: it opens with the first of them and ends with the last. Whoever
 * comes later misses nothing while a channel of their own would still be joining.
 */
export function shareChannel<Listener extends object>(
  open: (client: SupabaseClient, listeners: ReadonlySet<Listener>) => () => void,
): (client: SupabaseClient, listener: Listener) => () => void {
  const channels = new WeakMap<SupabaseClient, Shared<Listener>>();

  function join(client: SupabaseClient): Shared<Listener> {
    const listeners = new Set<Listener>();
    const shared = { listeners, leave: open(client, listeners) };
    channels.set(client, shared);
    return shared;
  }
  return (client, listener) => {
    const shared = channels.get(client) ?? join(client);
    shared.listeners.add(listener);
    return () => {
      shared.listeners.delete(listener);
      if (shared.listeners.size || channels.get(client) !== shared) return;
      channels.delete(client);
      shared.leave();
    };
  };
}
