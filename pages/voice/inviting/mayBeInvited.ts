import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { VoiceParticipant } from '../session/voiceSnapshot.ts';

/** Who is around, but not in the room yet. Whether they may enter it, the backend knows. */
export const mayBeInvited = (
  { userId, status, isBot }: WorkspaceMember,
  participants: readonly Pick<VoiceParticipant, 'identity'>[],
  blocked: readonly string[],
): boolean =>
  status !== 'offline' &&
  !isBot &&
  !blocked.includes(userId) &&
  !participants.some(({ identity }) => identity === userId);
