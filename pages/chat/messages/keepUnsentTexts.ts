import type { Workspace } from '#shell/communities/workspace.ts';
import { listWorkspaceChannels } from '#shell/communities/workspaceChannels.ts';
import { type MessageDraftService, messageDraftService } from './messageDraftService.ts';

/**
 * Messages that wait to be sent are lost with the page, so when it ends their texts go back into the drafts of their
 * channels. Answers the function that ends this.
 */
export function keepUnsentTexts(
  { communities, messages }: Pick<Workspace, 'communities' | 'messages'>,
  ownerUserId: string,
  drafts: Pick<MessageDraftService, 'getDraft' | 'saveDraft'> = messageDraftService,
): () => void {
  const keep = () => {
    for (const community of communities.getSnapshot()) {
      for (const { id: channelId } of listWorkspaceChannels(community)) {
        const known = messages.of(channelId).getSnapshot().messages;
        const unsent = known.filter(message => message.localStatus !== 'sent').map(message => message.body);
        if (!unsent.length) continue;
        const scope = { ownerUserId, communityId: community.id, channelId };
        const texts = new Set([...unsent, drafts.getDraft(scope)?.text ?? '']);
        drafts.saveDraft(scope, [...texts].join('\n').trim());
      }
    }
  };
  addEventListener('pagehide', keep);
  return () => removeEventListener('pagehide', keep);
}
