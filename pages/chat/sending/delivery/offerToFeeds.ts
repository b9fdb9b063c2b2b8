import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure } from '#core/values/serviceResult.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

const refused = failure('FEED_PUBLICATION_INCOMPLETE', 'The message stands in its channel, but not in the feeds.');

/** Makes a stored message a post of the home feeds. Answers false when nobody was there: then it is to be tried again. */
export async function offerToFeeds(messageId: string): Promise<boolean> {
  const answer = await ask(
    serviceBackend.getClient,
    client => client.rpc('mark_feed_post', { target_message_id: messageId }),
    refused,
    isMarked => isMarked === true || undefined,
  );
  if (answer.ok) return true;
  if (answer.error.code === 'NETWORK') return false;
  pushToast(systemText('socialError.publicationIncomplete'), 'error', undefined, {
    label: systemText('action.retry'),
    onSelect: () => void offerToFeeds(messageId),
  });
  return true;
}
