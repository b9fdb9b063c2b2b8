import { communityStore } from '#communities/joined/communityStore.ts';
import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { failure } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { liveBroadcasts } from './radioLive.ts';

const refusal = failure('AUDIO_REQUEST_FAILED', 'Corvela could not load audio right now.');

interface SessionRow {
  readonly id: string;
  readonly community_id: string;
  readonly status: string;
}

/** Learns what begins and ends in the person's stations, whatever screen they look at. It ends with the sign-in. */
export function followLiveBroadcasts({ use }: Shell): () => void {
  const live = use(liveBroadcasts);
  const communities = use(communityStore);
  let stations: readonly string[] = [];
  let turn = 0;
  let endFollowing = () => {};

  async function read(): Promise<void> {
    turn += 1;
    const own = turn;
    const answer = await ask(
      serviceBackend.getClient,
      client =>
        client
          .from('radio_sessions')
          .select<string, SessionRow>('id, community_id, status')
          .eq('status', 'live')
          .in('community_id', stations),
      refusal,
      rows => rows.map(({ id, community_id: communityId }) => ({ id, communityId })),
    );
    if (own === turn && answer.ok) live.set(answer.data);
  }

  /** Each listener who comes or goes changes the broadcast's row as well. */
  function hear({ id, community_id, status }: Partial<SessionRow>): void {
    const isKnown = live.getSnapshot().some(one => one.id === id);
    if (community_id && stations.includes(community_id) && isKnown !== (status === 'live')) void read();
  }

  function follow(): void {
    const wanted = communities
      .getSnapshot()
      .filter(({ kind, currentUserMembershipUserId }) => kind === 'radio' && currentUserMembershipUserId)
      .map(({ id }) => id);
    if (wanted.join() === stations.join()) return;
    stations = wanted;
    turn += 1;
    endFollowing();
    endFollowing = () => {};
    live.set([]);
    const client = serviceBackend.getClient();
    // Most people are in no station: nobody is asked for them.
    if (!client || !stations.length) return;
    endFollowing = uniqueRealtimeSubscription(
      client,
      'radio',
      'live',
      channel => {
        const rows = { event: '*', schema: 'public', table: 'radio_sessions' } as const;
        channel.on<SessionRow>('postgres_changes', rows, change => hear(change.new));
      },
      { catchUp: () => void read() },
    );
  }
  follow();
  const unfollow = communities.subscribe(follow);
  return () => {
    turn += 1;
    unfollow();
    endFollowing();
  };
}
