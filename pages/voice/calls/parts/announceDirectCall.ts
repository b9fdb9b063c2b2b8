import { explainRefusedRing } from '../../inviting/explainRefusedRing.ts';
import { voiceCallInviteService } from '../../inviting/voiceCallInviteService.ts';
import type { OutgoingVoiceCall } from '../../ringing/callInvitations.ts';

type DirectInvitation = Pick<OutgoingVoiceCall, 'inviteId' | 'target' | 'expiresAt'> & {
  readonly room: Extract<OutgoingVoiceCall['room'], { kind: 'direct' }>;
};

/**
 * Asks for the leave to ring somebody, and tells their application of the call: it also rings where the news of the call's
 * record don't arrive. Answers in words why they can't be rung.
 */
export async function announceDirectCall(
  invitation: DirectInvitation,
  livekitRoomName: string | undefined,
  caller: OutgoingVoiceCall['target'],
): Promise<string | undefined> {
  const { room, target } = invitation;
  const allowed = await voiceCallInviteService.authorize(room, target.id);
  if (!allowed.ok) return explainRefusedRing(allowed.error);
  const peerName = target.name;
  void voiceCallInviteService.invite({ ...invitation, room: { ...room, livekitRoomName, peerName } }, caller);
  return undefined;
}
