import { systemText } from '#shell/notices/systemText.ts';
import type { Shell } from '#shell/start/createShell.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { MessagePlace } from '../../history/channelMessages.ts';
import type { PollDraft } from '../../polls/pollDraft.ts';
import { pollService } from '../../polls/pollService.ts';
import { findMessage } from './findMessage.ts';

/** Hangs a poll on a message that stands in its channel. When that fails, the person can try again without a second message. */
export async function addPoll(shell: Shell, place: MessagePlace, draft: PollDraft): Promise<void> {
  const { workspace, userId } = shell;
  const created = await pollService.create({ ...draft, messageId: place.id });
  if (shell.userId !== userId) return;
  if (created.ok) {
    workspace.messages.mergeLocalMessageExtras(place.communityId, place.id, { poll: created.data });
    return;
  }
  pushToast(systemText('socialError.temporary'), 'error', draft.question, {
    label: systemText('action.retry'),
    onSelect() {
      // Only the answer may have been lost: then the poll has come by itself.
      const isDone = shell.userId !== userId || findMessage(shell, place)?.poll;
      if (!isDone) void addPoll(shell, place, draft);
    },
  });
}
