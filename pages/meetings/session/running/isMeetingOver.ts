import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { failure } from '#core/values/serviceResult.ts';
import type { MeetingSessionContext } from '../../model/joinRequest.ts';

const unread = failure('MEETING_SESSION_UNREADABLE', 'Whether a meeting still goes on could not be read.');

/** False also for whoever may not know. */
export async function isMeetingOver(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  { sessionId }: Pick<MeetingSessionContext, 'sessionId'>,
): Promise<boolean> {
  const answer = await ask(
    getClient,
    client => client.from('meeting_sessions').select('status').eq('id', sessionId).single(),
    unread,
  );
  return answer.ok && ['ended', 'failed'].includes(answer.data.status);
}
