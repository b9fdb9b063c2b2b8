import type { Shell } from '#shell/kernel/shell.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { ownStream } from '../../broadcast/ownStream.ts';
import { liveScreenShareService } from '../../shares/liveScreenShareService.ts';

/** Ends the person's own stream, also where another of their windows sends it: that one then stops by itself. */
export async function endOwnStream({ use }: Shell, id: string): Promise<void> {
  // With the screen its stream ends, which also keeps what was recorded of it.
  const isHere = use(ownStream).getSnapshot() === id;
  const answer = isHere
    ? await use(voiceSession).service?.stopScreenShare()
    : await liveScreenShareService.endLiveShare(id);
  if (answer && !answer.ok) pushFailure(answer.error);
}
