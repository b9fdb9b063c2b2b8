import type { RealtimeChannel, SupabaseClient } from '@supabase/supabase-js';
import { serverClock } from '#core/backend/serverClock.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { keepChannel } from '#core/realtime/keepChannel.ts';
import { realtimeTopics } from '#core/realtime/realtimeTopics.ts';
import type { ReadableStore } from '#core/state/store.ts';
import { cutText } from '#core/values/cutText.ts';
import { isRecord } from '#core/values/isRecord.ts';

type Status = WorkspaceMember['status'];

interface PresencePlan {
  communityId: string;
  userId: string;
  /** How others may see the person; "offline" means not at all. */
  ownStatus: ReadableStore<Status>;
  /** Older clients show what others say of themselves. */
  describeOwn(): { displayName: string; avatarUrl: string | null };
  /** Who is there, whenever that has changed. */
  onChange(present: ReadonlyMap<string, Status>): void;
}

const heartbeat = 30_000;
/** Other clients go by the clocks of their devices, which differ. */
const lifetime = 120_000;
const publishPause = 2_000;

/** Who is in a community at this moment. Of what others say, only who they are and how they are there counts. */
export function followCommunityPresence(client: SupabaseClient, plan: PresencePlan): () => void {
  const { communityId, userId, ownStatus, describeOwn, onChange } = plan;
  let joined: RealtimeChannel | undefined;
  let present: ReadonlyMap<string, Status> = new Map();
  let lastPublished = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function look(channel: RealtimeChannel): void {
    const next = normaliseCommunityPresence(Object.values(channel.presenceState()).flat(), serverClock.now());
    const isSame = next.size === present.size && [...next].every(([id, status]) => present.get(id) === status);
    if (isSame) return;
    present = next;
    onChange(present);
  }

  function publish(): void {
    clearTimeout(timer);
    const status = ownStatus.getSnapshot();
    if (status === 'offline') {
      void joined?.untrack();
      return;
    }
    const wait = lastPublished + publishPause - Date.now();
    if (wait > 0) {
      timer = setTimeout(publish, wait);
      return;
    }
    lastPublished = Date.now();
    const { displayName, avatarUrl } = describeOwn();
    void joined?.track({
      userId,
      displayName: cutText(displayName, 80),
      avatarUrl: avatarUrl && cutText(avatarUrl, 2_048),
      status,
      lastSeen: new Date(serverClock.now()).toISOString(),
    });
  }

  const beat = setInterval(() => {
    if (joined) look(joined);
    if (globalThis.document?.visibilityState !== 'hidden') publish();
  }, heartbeat);
  const unsubscribe = ownStatus.subscribe(publish);
  const leave = keepChannel(client, {
    name: realtimeTopics.presence(communityId),
    config: { private: true, presence: { key: userId } },
    listen: channel => void channel.on('presence', { event: 'sync' }, () => look(channel)),
    onStatus(status) {
      if (status !== 'connected') joined = undefined;
    },
    onJoined(channel) {
      joined = channel;
      lastPublished = 0;
      publish();
    },
  });
  return () => {
    clearInterval(beat);
    clearTimeout(timer);
    unsubscribe();
    leave();
  };
}

/** Somebody with several windows counts as in the one that spoke last. */
export function normaliseCommunityPresence(entries: readonly unknown[], now: number): ReadonlyMap<string, Status> {
  const latest = new Map<string, { status: Status; time: number }>();
  for (const entry of entries) {
    if (!isRecord(entry) || typeof entry.userId !== 'string') continue;
    const { userId, status } = entry;
    const time = Date.parse(String(entry.lastSeen));
    if (status !== 'online' && status !== 'idle' && status !== 'dnd') continue;
    if (now - time < lifetime && time > (latest.get(userId)?.time ?? 0)) latest.set(userId, { status, time });
  }
  return new Map([...latest].map(([userId, { status }]) => [userId, status]));
}
