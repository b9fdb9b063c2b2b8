import type { DirectCallRecord } from '#voice/calls/directCallRecord.ts';
import type { GroupThread } from '../../records/groupConversation.ts';

/** A group's calls, as those between two stand among the messages. The group is whom its own people have called. */
export const describePastCalls = (
  { id: conversationId, name, pastCalls = [] }: Pick<GroupThread, 'id' | 'name' | 'pastCalls'>,
  userId: string,
): readonly DirectCallRecord[] =>
  pastCalls.map(({ id, mode: callType, startedAt, endedAt, startedBy, isMissed }) => {
    const group = { userId: conversationId, displayName: name, avatarUrl: undefined };
    const caller = { userId: startedBy.id, displayName: startedBy.name, avatarUrl: startedBy.avatarUrl ?? undefined };
    return {
      id,
      conversationId,
      callType,
      startedAt,
      endedAt,
      createdBy: startedBy.id,
      connectedAt: startedAt,
      expiresAt: undefined,
      status: isMissed ? 'missed' : 'completed',
      isUnread: false,
      durationSeconds: isMissed ? 0 : Math.round((Date.parse(endedAt) - Date.parse(startedAt)) / 1_000),
      participants: [startedBy.id === userId ? group : caller],
    };
  });
