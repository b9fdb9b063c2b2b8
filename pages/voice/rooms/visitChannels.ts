import type { RealtimeChannel, SupabaseClient } from '@supabase/supabase-js';
import { keepChannel } from '#core/realtime/keepChannel.ts';
import { realtimeTopics } from '#core/realtime/realtimeTopics.ts';
import { followEach } from '#core/state/followEach.ts';
import type { ReadableStore } from '#core/state/store.ts';

export interface VisitChannels {
  tell(communityId: string): void;
  stop(): void;
}

/**
 * The channels on which members of communities tell each other that somebody came into a voice room or left. They say
 * neither who nor where, so that nobody has to believe them: whoever hears it asks the backend.
 */
export function openVisitChannels(
  client: SupabaseClient,
  communityIds: ReadableStore<readonly string[]>,
  onVisit: (communityId: string) => void,
): VisitChannels {
  const joined = new Map<string, RealtimeChannel>();
  /** Where somebody came in before the channel was there. */
  const untold = new Set<string>();

  function tell(communityId: string): void {
    const channel = joined.get(communityId);
    if (channel) void channel.send({ type: 'broadcast', event: 'visit', payload: {} });
    else untold.add(communityId);
  }

  function open(communityId: string): () => void {
    const close = keepChannel(client, {
      name: realtimeTopics.voiceRooms(communityId),
      config: { private: true },
      listen: channel => void channel.on('broadcast', { event: 'visit' }, () => onVisit(communityId)),
      onStatus(status) {
        if (status !== 'connected') joined.delete(communityId);
      },
      onJoined(channel, isReturn) {
        joined.set(communityId, channel);
        if (untold.delete(communityId)) tell(communityId);
        if (isReturn) onVisit(communityId);
      },
    });
    return () => {
      untold.delete(communityId);
      close();
    };
  }

  return { tell, stop: followEach(communityIds, open) };
}
