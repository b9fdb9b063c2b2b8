import { isRecord } from '#core/values/isRecord.ts';

const statuses = ['ringing', 'active', 'declined', 'canceled', 'missed', 'busy', 'failed', 'completed'] as const;
export type DirectCallStatus = (typeof statuses)[number];

interface DirectCallParticipant {
  readonly userId: string;
  readonly displayName: string;
  readonly username?: string | undefined;
  readonly avatarUrl: string | undefined;
  /** They have been in its room, and may be on their way back. */
  readonly wasThere?: boolean;
  /** They have ended the call. */
  readonly hasLeft?: boolean;
}

/** A call between two people, as the backend knows it. What it says of a call holds. */
export interface DirectCallRecord {
  readonly id: string;
  readonly conversationId: string;
  readonly createdBy: string;
  /** Where the two talk. The backend chooses the name. */
  readonly roomName?: string | undefined;
  readonly callType: 'voice' | 'video';
  readonly status: DirectCallStatus;
  readonly startedAt: string;
  readonly connectedAt: string | undefined;
  readonly expiresAt: string | undefined;
  /** Whom it still rings for. */
  readonly rungUserId?: string | undefined;
  readonly endedAt: string | undefined;
  readonly durationSeconds: number;
  readonly hasSharedScreen?: boolean;
  /** How often one of them has lost the connection. */
  readonly reconnectCount?: number;
  /** The person has missed it, and hasn't looked since. */
  readonly isUnread: boolean;
  readonly participants: readonly DirectCallParticipant[];
}

/** With whom the person talks. */
export const findOther = ({ participants }: Pick<DirectCallRecord, 'participants'>, ownId: string) =>
  participants.find(({ userId }) => userId !== ownId);

const textOf = (value: unknown) => (typeof value === 'string' && value.trim() ? value : undefined);

const readCount = (value: unknown) => Math.max(0, Number(value) || 0);

/** Some procedures answer a call as it is, others as `call` in a record, and both may write it as JSON. */
function unwrap(answer: unknown): unknown {
  const call = isRecord(answer) && 'call' in answer ? answer.call : answer;
  if (typeof call !== 'string') return call;
  try {
    return JSON.parse(call);
  } catch {
    return undefined;
  }
}

/** Undefined for anything that is no call. */
export function readDirectCall(answer: unknown): DirectCallRecord | undefined {
  const reply = unwrap(answer);
  if (!isRecord(reply)) return undefined;
  const [id, conversationId, createdBy, startedAt] = [
    reply.id,
    reply.conversation_id,
    reply.created_by,
    reply.started_at,
  ].map(textOf);
  const status = statuses.find(word => word === reply.status);
  const { call_type: callType } = reply;
  const isWhole = id && conversationId && createdBy && startedAt && status;
  if (!isWhole || (callType !== 'voice' && callType !== 'video')) return undefined;
  const invitation = isRecord(reply.invitation) ? reply.invitation : {};
  const people: readonly unknown[] = Array.isArray(reply.participants) ? reply.participants : [];
  return {
    id,
    conversationId,
    createdBy,
    startedAt,
    status,
    callType,
    roomName: textOf(reply.livekit_room_name),
    connectedAt: textOf(reply.connected_at),
    expiresAt: textOf(invitation.expires_at),
    rungUserId: status === 'ringing' && invitation.status === 'ringing' ? textOf(invitation.invitee_id) : undefined,
    endedAt: textOf(reply.ended_at),
    durationSeconds: readCount(reply.duration_seconds),
    hasSharedScreen: reply.screen_share_used === true,
    reconnectCount: people.reduce<number>((sum, one) => sum + readCount(isRecord(one) && one.reconnect_count), 0),
    isUnread: reply.unread === true,
    participants: people.flatMap(person => {
      const userId = isRecord(person) ? textOf(person.user_id) : undefined;
      if (!isRecord(person) || !userId) return [];
      const displayName = textOf(person.display_name) ?? 'Corvela member';
      const [username, avatarUrl] = [person.username, person.avatar_url].map(textOf);
      const wasThere = textOf(person.joined_at) !== undefined;
      return { userId, displayName, username, avatarUrl, wasThere, hasLeft: person.final_status === 'left' };
    }),
  };
}
