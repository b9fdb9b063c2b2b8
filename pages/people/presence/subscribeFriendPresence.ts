import type { SupabaseClient } from '@supabase/supabase-js';
import { serverClock } from '#core/backend/serverClock.ts';
import { sleepWakeResumeService } from '#core/network/sleepWakeResumeService.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { keepChannel } from '#core/realtime/keepChannel.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { toMemberStatus } from '../records/memberStatus.ts';

type Status = WorkspaceMember['status'];
interface PresenceRow {
  user_id: string;
  status: string;
  last_seen_at: string;
}

interface FriendPresencePlan {
  /** The page keeps one channel of each name. */
  topic: string;
  userIds: readonly string[];
  /** Everybody who was asked for, but nobody of whom nothing is known yet. Hears only of what is new. */
  onChange(statuses: ReadonlyMap<string, Status>): void;
}

/** The backend answers for no more at a time. */
export const mostPeople = 100;
const gatheringTime = 40;
/** The backend tells of everybody who is here every half a minute; whoever falls silent is asked for, and then gone. */
const lifetime = 120_000;
const shortestBackoff = 1_500;
const longestBackoff = 30_000;

/** Where it can be read who is here, the best first. A backend may lack the procedure, or keep the table to itself. */
const sources = [
  (client: SupabaseClient, ids: string[]) => client.rpc('list_friend_presence_v1', { target_user_ids: ids }),
  (client: SupabaseClient, ids: string[]) =>
    client.from('friend_presence').select('user_id, status, last_seen_at').in('user_id', ids),
];
const isMissing = ({ code }: { code?: string }) => /^(?:PGRST20\d|42\w{3})$/.test(code ?? '');

/** Who of some people is here, wherever in the application they are. */
export function subscribeFriendPresence(client: SupabaseClient, { topic, userIds, onChange }: FriendPresencePlan) {
  const ids = [...new Set(userIds)].filter(isUuid).slice(0, mostPeople);
  let known = new Map<string, { status: Status; until: number }>();
  let told: ReadonlyMap<string, Status> = new Map();
  let isReading = false;
  let isOutdated = false;
  let hasEnded = false;
  let source = 0;
  /** Until then, whoever has said nothing may be here all the same. */
  let hasRead = false;
  let failures = 0;
  let earliestRead = 0;
  let readTimer: ReturnType<typeof setTimeout> | undefined;
  let expiryTimer: ReturnType<typeof setTimeout> | undefined;

  function report(): void {
    const now = serverClock.now();
    const here = (id: string) => (known.get(id)?.until ?? 0) > now;
    const statuses = new Map(
      ids
        .filter(id => hasRead || known.has(id))
        .map(id => [id, here(id) ? (known.get(id)?.status ?? 'offline') : 'offline']),
    );
    // Of hundreds who are here, several give a sign of life each second.
    if (ids.some(id => told.get(id) !== statuses.get(id))) {
      told = statuses;
      onChange(statuses);
    }
    clearTimeout(expiryTimer);
    const next = Math.min(...ids.filter(here).map(id => known.get(id)?.until ?? 0));
    if (Number.isFinite(next)) expiryTimer = setTimeout(request, next - now);
  }

  /** Nobody has to be asked for somebody who says it. */
  function take({ new: row }: { new: Partial<PresenceRow> }): void {
    const { user_id, status, last_seen_at } = row;
    if (!user_id || !status || !last_seen_at) request();
    else {
      known.set(user_id, toPresence({ user_id, status, last_seen_at }));
      // What is being read may be older.
      if (isReading) isOutdated = true;
      if (hasSilentOnes()) request();
      else report();
    }
  }

  /** Some should have been asked for by now: the timers of a hidden page come late. */
  const hasSilentOnes = () =>
    [...told].some(([id, status]) => status !== 'offline' && (known.get(id)?.until ?? 0) <= serverClock.now());

  async function read(): Promise<void> {
    isOutdated = true;
    if (isReading) return;
    isReading = true;
    let reply: { data: PresenceRow[] | null; error: { code?: string } | null } = { data: null, error: null };
    for (let ask = sources[source]; ask && isOutdated && !hasEnded; ask = sources[source]) {
      isOutdated = false;
      reply = await ask(client, ids);
      if (reply.error && isMissing(reply.error)) {
        source += 1;
        isOutdated = true;
      }
    }
    isReading = false;
    if (hasEnded) return;
    // All that is left are the news.
    if (!sources[source]) return report();
    if (reply.error) {
      earliestRead = Date.now() + Math.min(shortestBackoff * 2 ** failures, longestBackoff);
      failures += 1;
      // Nobody stays here for want of an answer, and news of the others count all the same.
      report();
      request();
      return;
    }
    failures = 0;
    earliestRead = 0;
    hasRead = true;
    known = new Map((reply.data ?? []).map(row => [row.user_id, toPresence(row)]));
    report();
  }

  function request(): void {
    clearTimeout(readTimer);
    readTimer = setTimeout(read, Math.max(gatheringTime, earliestRead - Date.now()));
  }

  if (!ids.length) {
    onChange(new Map());
    return () => {};
  }
  const filter = `user_id=in.(${ids.join()})`;
  const leave = keepChannel(client, {
    name: topic,
    listen: channel =>
      void channel.on('postgres_changes', { event: '*', schema: 'public', table: 'friend_presence', filter }, take),
    onJoined: (_, isReturn) => isReturn && request(),
    onSilence: request,
  });
  void read();
  const stopResuming = sleepWakeResumeService.onResume(request);
  return () => {
    hasEnded = true;
    leave();
    stopResuming();
    clearTimeout(readTimer);
    clearTimeout(expiryTimer);
  };
}

/** A device's clock may run ahead or behind: nobody counts for longer than from now on. */
function toPresence({ status, last_seen_at }: PresenceRow) {
  const seen = Date.parse(last_seen_at);
  return {
    status: toMemberStatus(status),
    until: Math.min(Number.isNaN(seen) ? 0 : seen, serverClock.now()) + lifetime,
  };
}
