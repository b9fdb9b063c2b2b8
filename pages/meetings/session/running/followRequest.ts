import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { createRefresh } from '#core/realtime/createRefresh.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { failure } from '#core/values/serviceResult.ts';
import type { MeetingSessionContext } from '../../model/joinRequest.ts';
import { type MeetingWaitingEntry, readWaitingEntry } from '../../model/meetingWaitingEntry.ts';

import { isMeetingOver } from './isMeetingOver.ts';

const unread = failure('MEETING_WAITING_LOAD_FAILED', 'Corvela could not load your waiting state.');
/** Nobody waits for ever because one piece of news got lost. */
const longestSilence = 30_000;

/** Tells what becomes of the person's request to be let in, and that there is nothing left to wait for. */
export function followRequest(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  { roomId, sessionId }: MeetingSessionContext,
  entryId: string,
  onRequest: (request: MeetingWaitingEntry) => void,
  onEnd: () => void,
): () => void {
  const client = getClient();
  if (!client) return () => {};
  let isOver = false;
  const read = createRefresh(async () => {
    // Its requests run out with a meeting: that nobody answered would be the smaller half of it.
    const hasEnded = await isMeetingOver({ getClient }, { sessionId });
    if (isOver) return;
    if (hasEnded) return onEnd();
    const answer = await ask(
      getClient,
      one => one.rpc('get_my_meeting_waiting_entry', { target_room_id: roomId, target_session_id: sessionId }),
      unread,
      readWaitingEntry,
    );
    if (answer.ok && !isOver) onRequest(answer.data);
  }, 0);
  const stop = uniqueRealtimeSubscription(
    client,
    'meeting-waiting',
    entryId,
    channel => {
      const own = {
        event: '*',
        schema: 'public',
        table: 'meeting_waiting_entries',
        filter: `id=eq.${entryId}`,
      } as const;
      const session = { ...own, table: 'meeting_sessions', filter: `id=eq.${sessionId}` };
      channel.on('postgres_changes', own, read).on('postgres_changes', session, read);
    },
    { onJoined: () => void read() },
  );
  const timer = setInterval(read, longestSilence);
  return () => {
    isOver = true;
    clearInterval(timer);
    stop();
  };
}
