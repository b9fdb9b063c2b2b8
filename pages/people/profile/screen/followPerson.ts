import type { SupabaseClient } from '@supabase/supabase-js';
import { followProfiles } from '#core/realtime/followProfiles.ts';
import { keepChannel } from '#core/realtime/keepChannel.ts';

/** Tells when somebody's profile has changed, or who follows them as far as the viewer may know. */
export function followPerson(client: SupabaseClient, userId: string, onChange: () => void): () => void {
  const onJoined = (isReturn: boolean) => isReturn && onChange();
  const filter = `followed_id=eq.${userId}`;
  const ends = [
    followProfiles(client, { onChange: row => row.id === userId && onChange(), onJoined }),
    keepChannel(client, {
      name: () => `followers:${userId}:${crypto.randomUUID()}`,
      listen: channel =>
        void channel.on('postgres_changes', { event: '*', schema: 'public', table: 'user_follows', filter }, onChange),
      onJoined: (_, isReturn) => onJoined(isReturn),
    }),
  ];
  return () => {
    for (const end of ends) end();
  };
}
