import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { id, list, record } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { isCutOff, listCreatorReviews } from './creatorReviews.ts';

const unreadable = failure('INVALID_RESPONSE', 'The creators of one name could not be read.');
const named = list(record({ user_id: id }), 2);

/**
 * Whose channel is called so. Nobody's unless one creator alone was ever approved under that name: channels of those who are
 * banned can't be found, and another one of the same name would be taken for theirs.
 */
export async function findPublisher(name: string): Promise<ServiceResult<{ readonly userId: string | null }>> {
  const [approved, found] = await Promise.all([
    listCreatorReviews('approved'),
    ask(
      serviceBackend.getClient,
      client => client.from('publisher_profiles').select('user_id').eq('display_publisher_name', name).limit(2),
      unreadable,
      reply => readReply(named, reply),
    ),
  ]);
  if (!approved.ok) return approved;
  if (!found.ok) return found;
  const namesakes = approved.data.filter(({ displayPublisherName }) => displayPublisherName === name);
  const isCertain = !isCutOff(approved.data) && namesakes.length === 1 && found.data.length === 1;
  return { ok: true, data: { userId: isCertain ? found.data[0]!.user_id : null } };
}
