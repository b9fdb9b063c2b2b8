import { serverClock } from '#core/backend/serverClock.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { MessagePlace } from '../../history/channelMessages.ts';
import { channelSource } from '../../history/channelSource.ts';
import { messageStore } from '../../history/messageStore.ts';
import type { PollDraft } from '../../polls/pollDraft.ts';
import type { PollRecord } from '../../polls/pollRecord.ts';
import { pollService } from '../../polls/pollService.ts';

/** Hangs a poll on a message that the backend has. One that is there already counts: only its answer was lost. */
export async function addPoll(
  { use }: Pick<Shell, 'use'>,
  messageId: string,
  draft: PollDraft,
): Promise<ServiceResult<PollRecord>> {
  // It may have waited beyond its end. Then it has none until its author closes it: others would get the question alone.
  const isLate = draft.closesAt !== undefined && Date.parse(draft.closesAt) <= serverClock.now();
  const created = await use(pollService).create({ ...draft, closesAt: isLate ? undefined : draft.closesAt, messageId });
  if (created.ok) return created;
  const { found } = await use(channelSource).listExtras([messageId]);
  const poll = found.get(messageId)?.poll;
  return poll ? { ok: true, data: poll } : created;
}

/** Says that a message stands there without its choices. Whoever tries again sends no second message. */
export function offerPollAgain(shell: Shell, place: MessagePlace, draft: PollDraft): void {
  async function tryAgain(): Promise<void> {
    const poll = await addPoll(shell, place.id, draft);
    if (shell.hasEnded) return;
    if (poll.ok) shell.use(messageStore).mergeLocalMessageExtras(place.communityId, place.id, { poll: poll.data });
    else offerPollAgain(shell, place, draft);
  }
  pushToast(systemText('socialError.temporary'), 'error', draft.question, {
    label: systemText('action.retry'),
    onSelect: () => void (shell.hasEnded || tryAgain()),
  });
}
