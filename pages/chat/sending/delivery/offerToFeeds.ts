import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

const refused = failure('FEED_PUBLICATION_INCOMPLETE', 'The message stands in its channel, but not in the feeds.');

/** Makes a stored message a post of the home feeds. To say it twice changes nothing. */
export async function offerToFeeds(messageId: string): Promise<ServiceResult> {
  const answer = await ask(
    serviceBackend.getClient,
    client => client.rpc('mark_feed_post', { target_message_id: messageId }),
    refused,
    isMarked => isMarked === true || undefined,
  );
  return answer.ok || answer.error.code === 'NETWORK' ? answer : refused;
}

/** Says that a message stands in its channel alone, for as long as the feeds don't have it. */
export function offerToFeedsAgain(shell: Shell, messageId: string): void {
  async function tryAgain(): Promise<void> {
    const answer = await offerToFeeds(messageId);
    if (!answer.ok && !shell.hasEnded) offerToFeedsAgain(shell, messageId);
  }
  pushToast(systemText('socialError.publicationIncomplete'), 'error', undefined, {
    label: systemText('action.retry'),
    onSelect: () => void (shell.hasEnded || tryAgain()),
  });
}
