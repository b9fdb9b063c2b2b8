import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { DirectConversation } from '../records/directConversation.ts';

/** The other person of a conversation, as everything that shows people takes them. */
export const participantOf = (conversation: DirectConversation): WorkspaceMember => ({
  id: conversation.participantUserId,
  userId: conversation.participantUserId,
  displayName: conversation.participantName,
  username: conversation.participantUsername,
  avatarSeed: conversation.participantUserId,
  status: conversation.participantStatus,
  statusText: conversation.participantStatusText ?? '',
  roleId: '',
});
