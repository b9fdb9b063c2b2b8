import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { settleOnce } from '#core/backend/settle.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

const refusal = failure('AUDIO_REQUEST_FAILED', 'Corvela could not look for a removed comment.');

/** A comment can be removed once, and a browser may ask twice. It stays in the backend and says that it is gone. */
export const settleRemoval = ({ getClient }: Pick<ServiceBackend, 'getClient'>, answer: ServiceResult, id: string) =>
  settleOnce<unknown>(answer, async () => {
    const removed = await ask(
      getClient,
      client => client.from('podcast_episode_comments').select('id').eq('id', id).not('deleted_at', 'is', null),
      refusal,
    );
    return (removed.ok && removed.data.length > 0) || undefined;
  });
