import type { Shell } from '#shell/kernel/shell.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { directConversations } from '../conversations/directConversations.ts';
import { directMessageApi } from '../messages/directMessageApi.ts';

/** Opens the conversation with somebody, and begins it if there is none yet. */
export async function writeTo(shell: Shell, userId: string): Promise<void> {
  const { use, navigation } = shell;
  const find = () =>
    use(directConversations)
      .getSnapshot()
      .find(({ participantUserId }) => participantUserId === userId)?.id;
  let conversationId = find();
  if (!conversationId) {
    const opened = await directMessageApi.createOrOpenDirectConversation(userId);
    if (shell.hasEnded) return;
    if (!opened.ok) return pushFailure(opened.error);
    conversationId = opened.data;
    await use(directConversations).refresh(conversationId);
  }
  const place = navigation.getSnapshot();
  // They may have gone on meanwhile.
  if (place.view !== 'directMessages' || place.userId !== userId) return;
  void navigation.open({ view: 'directMessages', conversationId });
}
