import type { SupabaseClient } from '@supabase/supabase-js';
import { realtimeTopics } from '#core/realtime/realtimeTopics.ts';
import type { Store } from '#core/state/store.ts';
import { followFriendPresence } from '../../realtime/followFriendPresence.ts';
import type { FriendState } from './friendState.ts';

/** Shows of each friend whether they are here, whoever the friends are at the moment. */
export function keepStatuses(client: SupabaseClient, userId: string, state: Store<FriendState>): () => void {
  let followed = '';
  let leave = () => {};
  const stop = state.subscribe(({ friends }) => {
    const userIds = friends.map(friend => friend.userId);
    const next = userIds.toSorted().join();
    if (next === followed) return;
    followed = next;
    leave();
    leave = followFriendPresence(client, {
      topic: realtimeTopics.friendPresence(userId),
      userIds,
      onChange: statuses =>
        state.update(known => ({
          ...known,
          friends: known.friends.map(friend => ({ ...friend, status: statuses.get(friend.userId) ?? friend.status })),
        })),
    });
  });
  return () => {
    stop();
    leave();
  };
}
