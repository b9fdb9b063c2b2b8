import type { Shell } from '#shell/kernel/shell.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { MessagePlace } from '../../history/channelMessages.ts';
import { findMessage } from '../../history/findMessage.ts';
import { messageStore } from '../../history/messageStore.ts';
import type { PollDraft } from '../../polls/pollDraft.ts';
import { pollService } from '../../polls/pollService.ts';

/** Hangs a poll on a message that stands in its channel. When that fails, the person can try again without a second message. */
export async function addPoll(shell: Shell, place: MessagePlace, draft: PollDraft): Promise<void> {
  const { use } = shell;
  const created = await use(pollService).create({ ...draft, messageId: place.id });
  if (shell.hasEnded) return;
  if (created.ok) {
    use(messageStore).mergeLocalMessageExtras(place.communityId, place.id, { poll: created.data });
    return;
  }
  pushToast(systemText('socialError.temporary'), 'error', draft.question, {
    label: systemText('action.retry'),
    onSelect() {
      // Only the answer may have been lost: then the poll has come by itself.
      const isDone = shell.hasEnded || findMessage(shell, place)?.poll;
      if (!isDone) void addPoll(shell, place, draft);
    },
  });
}
