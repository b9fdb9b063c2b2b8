import type { SupabaseClient } from '@supabase/supabase-js';
import { keepChannel } from '#core/realtime/keepChannel.ts';

/** Tells when somebody begins or ends to follow a person, as far as the viewer may know. */
export const followFollowers = (client: SupabaseClient, userId: string, onChange: () => void): (() => void) =>
  keepChannel(client, {
    name: () => `followers:${userId}:${crypto.randomUUID()}`,
    listen: channel =>
      void channel.on(
        'postgres_changes',
        { event: '*', schema: 'public', table: 'user_follows', filter: `followed_id=eq.${userId}` },
        onChange,
      ),
    onJoined: (_, isReturn) => isReturn && onChange(),
  });
