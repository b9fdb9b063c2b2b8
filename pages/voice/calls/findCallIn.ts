import type { DirectCallState } from './directCalls.ts';

/** What kind of call rings or goes on in a conversation between two people, if one does. */
export function findCallIn(
  { active, incoming, outgoing }: DirectCallState,
  conversationId: string,
): 'voice' | 'video' | undefined {
  if (active?.conversationId === conversationId) return active.callType;
  const rooms = [incoming?.room, outgoing?.status === 'ringing' ? outgoing.room : undefined];
  const ringing = rooms.find(room => room?.kind === 'direct' && room.conversationId === conversationId);
  return ringing?.kind === 'direct' ? ringing.callType : undefined;
}
