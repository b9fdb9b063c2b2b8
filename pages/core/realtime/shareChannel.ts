import type { SupabaseClient } from '@supabase/supabase-js';

interface Shared<Listener> {
  readonly listeners: Set<Listener>;
  leave(): void;
}

/**
 * However many listen, the page has one subscription, or one for each `id`: it opens with the first of them and ends with the
 * last. Whoever comes later misses nothing while a channel of their own would still be joining.
 */
export function shareChannel<Listener extends object, Id = void>(
  open: (client: SupabaseClient, listeners: ReadonlySet<Listener>, id: Id) => () => void,
): (client: SupabaseClient, listener: Listener, id: Id) => () => void {
  const clients = new WeakMap<SupabaseClient, Map<Id, Shared<Listener>>>();

  return (client, listener, id) => {
    const channels = clients.get(client) ?? new Map<Id, Shared<Listener>>();
    clients.set(client, channels);
    const listeners = new Set<Listener>();
    const shared = channels.get(id) ?? { listeners, leave: open(client, listeners, id) };
    channels.set(id, shared);
    shared.listeners.add(listener);
    return () => {
      shared.listeners.delete(listener);
      if (shared.listeners.size || channels.get(id) !== shared) return;
      channels.delete(id);
      shared.leave();
    };
  };
}
