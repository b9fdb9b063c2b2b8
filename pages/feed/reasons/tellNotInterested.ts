import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { untilNextAttempt } from '#core/network/untilNextAttempt.ts';
import { failure } from '#core/values/serviceResult.ts';
import type { Shell } from '#shell/kernel/shell.ts';

const feedbackFailed = failure('FEED_FEEDBACK_FAILED', 'Could not store that somebody isn’t interested.');

const tell = (id: string, topic: string) =>
  ask(
    serviceBackend.getClient,
    client =>
      client.rpc('save_feed_feedback', {
        feedback_signal: 'not_interested',
        feedback_target: id,
        feedback_topic: topic,
      }),
    feedbackFailed,
  );

/** Lets the backend show less of this and its topic, also when it can't be reached at first. */
export async function tellNotInterested(shell: Pick<Shell, 'hasEnded'>, id: string, topic: string): Promise<void> {
  for (;;) {
    const answer = await tell(id, topic);
    if (answer.ok || answer.error.code !== 'NETWORK') return;
    await untilNextAttempt();
    if (shell.hasEnded) return;
  }
}
