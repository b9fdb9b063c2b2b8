import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { untilHeard } from '#core/network/untilHeard.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';

const feedbackFailed = failure('FEED_FEEDBACK_FAILED', 'Could not store that somebody isn’t interested.');

/** Lets the backend show less of this and its topic. */
export const tellNotInterested = (shell: Shell, id: string, topic: string): Promise<ServiceResult> =>
  untilHeard(shell, () =>
    ask(
      serviceBackend.getClient,
      client =>
        client.rpc('save_feed_feedback', {
          feedback_signal: 'not_interested',
          feedback_target: id,
          feedback_topic: topic,
        }),
      feedbackFailed,
    ),
  );
