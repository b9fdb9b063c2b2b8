import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { id, list, record } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const unreadable = failure('INVALID_RESPONSE', 'The creators of one name could not be read.');
const named = list(record({ user_id: id }), 2);

/** Whose channel is called so. Nobody's where several are. */
export const findPublisher = (name: string): Promise<ServiceResult<{ readonly userId: string | null }>> =>
  ask(
    serviceBackend.getClient,
    client => client.from('publisher_profiles').select('user_id').eq('display_publisher_name', name).limit(2),
    unreadable,
    reply => {
      const found = readReply(named, reply);
      return found && { userId: found.length === 1 ? found[0]!.user_id : null };
    },
  );
