import type { OutgoingVoiceCall } from '../../ringing/callInvitations.ts';
import { type DirectCallRecord, findOther } from '../directCallRecord.ts';

const outcomes: Partial<Record<DirectCallRecord['status'], OutgoingVoiceCall['status']>> = {
  declined: 'declined',
  canceled: 'canceled',
  completed: 'canceled',
  missed: 'timeout',
  busy: 'busy',
};

/** What has become of a call that rings no longer, and in which nobody talked. */
export const readOutcome = ({ status }: Pick<DirectCallRecord, 'status'>): OutgoingVoiceCall['status'] =>
  outcomes[status] ?? 'failed';

/** A call between two as those meet it who ring or are rung, and the other person. */
export function describeInvitation(call: DirectCallRecord, userId: string) {
  const { id, conversationId, callType, startedAt, expiresAt = startedAt } = call;
  const room = { kind: 'direct' as const, conversationId, callId: id, callType, startedAt };
  const other = findOther(call, userId);
  const person = { id: other?.userId ?? '', name: other?.displayName ?? '', avatarUrl: other?.avatarUrl };
  return { invitation: { inviteId: id, room, createdAt: startedAt, expiresAt }, person };
}
