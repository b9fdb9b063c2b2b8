import type { PostgrestError } from '@supabase/supabase-js';
import { readAllRows } from '#core/backend/bulkReads.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { demoUserId } from '#core/demo/mockMembers.ts';
import { keepChannel } from '#core/realtime/keepChannel.ts';
import type { Shell } from '#shell/kernel/shell.ts';

/** The error is an English sentence; the code says the same to `pushFailure`, where the backend gave one. */
type FollowResult<Data = object> =
  ({ readonly ok: true } & Data) | { readonly ok: false; readonly error: string; readonly code?: string };
type FollowList = FollowResult<{ readonly data: readonly string[] }>;

export interface FollowService {
  followUser(userId: string): Promise<FollowResult>;
  unfollowUser(userId: string): Promise<FollowResult>;
  /** The ids of all whom the person follows, and of all who follow the person. */
  getFollowing(): Promise<FollowList>;
  getFollowers(): Promise<FollowList>;
  /** Also tells when the connection is back: what happened meanwhile has to be read. */
  subscribeToFollowing(onChange: () => void): () => void;
}

const refused = (error: string) => ({ ok: false, error }) as const;

/** The first whose mark the refusal holds. */
const followRefusals = [
  ['REGIONAL_SAFETY_DENIED', 'This is unavailable in your region.'],
  ['FOLLOW_BLOCKED', 'This follow is unavailable because one of you blocked the other.'],
  ['PROFILE_NOT_VISIBLE', 'This profile is not available to follow.'],
] as const;

function explain({ message }: PostgrestError, fallback: string) {
  const refusal = followRefusals.find(([mark]) => message.includes(mark));
  return refusal ? { ...refused(refusal[1]), code: refusal[0] } : refused(fallback);
}

export function createFollowService(
  { userId: ownId }: Pick<Shell, 'userId'>,
  { getClient, isDemo }: Pick<ServiceBackend, 'getClient' | 'isDemo'>,
): FollowService {
  const demoFollowing = new Set<string>();

  async function list(
    wanted: 'followed_id' | 'follower_id',
    given: 'followed_id' | 'follower_id',
    noun: string,
  ): Promise<FollowList> {
    const client = getClient();
    if (!client) return refused(`Sign in to load ${noun}.`);
    const { rows, error } = await readAllRows<{ followed_id: string; follower_id: string }>((from, to) =>
      client.from('user_follows').select('follower_id, followed_id').eq(given, ownId).order(wanted).range(from, to),
    );
    return error ? refused(`Could not load ${noun}.`) : { ok: true, data: rows.map(row => row[wanted]) };
  }

  return {
    async followUser(userId) {
      if (!userId.trim()) return refused('User ID is required.');
      if (isDemo) {
        if (userId === demoUserId) return refused('You cannot follow your own account.');
        demoFollowing.add(userId);
        return { ok: true };
      }
      const client = getClient();
      if (!client || userId === ownId) return refused('Sign in and choose another user.');
      const { error } = await client.rpc('follow_user', { target_user_id: userId });
      return error ? explain(error, 'Could not follow this user.') : { ok: true };
    },

    async unfollowUser(userId) {
      if (!userId.trim() || (isDemo && userId === demoUserId)) return refused('Choose another user.');
      if (isDemo) {
        demoFollowing.delete(userId);
        return { ok: true };
      }
      const client = getClient();
      if (!client) return refused('Sign in to update follows.');
      const { error } = await client.rpc('unfollow_user', { target_user_id: userId });
      return error ? explain(error, 'Could not unfollow this user.') : { ok: true };
    },

    getFollowing: async () =>
      isDemo ? { ok: true, data: [...demoFollowing] } : list('followed_id', 'follower_id', 'follows'),
    getFollowers: async () => (isDemo ? { ok: true, data: [] } : list('follower_id', 'followed_id', 'followers')),

    subscribeToFollowing(onChange) {
      const client = getClient();
      if (!client) return () => {};
      const filter = `follower_id=eq.${ownId}`;
      return keepChannel(client, {
        name: () => `following:${ownId}:${crypto.randomUUID()}`,
        listen: channel =>
          void channel.on(
            'postgres_changes',
            { event: '*', schema: 'public', table: 'user_follows', filter },
            onChange,
          ),
        onJoined: (_, isReturn) => isReturn && onChange(),
      });
    },
  };
}
