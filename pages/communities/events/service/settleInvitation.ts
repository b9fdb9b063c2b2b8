import { readOwnId, type ServiceBackend } from '#core/backend/serviceBackend.ts';
import type { EventAnswer } from '../sharedEventSummary.ts';

/**
 * Whoever answers an event has answered their invitation to it, of which the backend keeps a record of its own. Should
 * that fail, it stays open, and the answer holds all the same. Says whether there was one.
 */
export async function settleInvitation(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  eventId: string,
  answer: EventAnswer,
): Promise<boolean> {
  const client = getClient();
  if (!client) return false;
  const { data } = await client
    .from('event_invitations')
    .select<string, { id: string }>('id')
    .eq('event_id', eventId)
    .eq('user_id', (await readOwnId(client)) ?? '')
    .eq('status', 'pending');
  const procedure = answer === 'not_going' ? 'decline_event_invite' : 'accept_event_invite';
  const open = data ?? [];
  await Promise.all(open.map(async ({ id }) => client.rpc(procedure, { invite_id: id, provided_token_hash: null })));
  return open.length > 0;
}
