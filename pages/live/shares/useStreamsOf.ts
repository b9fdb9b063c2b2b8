import { useEffect } from 'react';
import { createSharedReads } from '#core/backend/createSharedReads.ts';
import { requestDiscipline } from '#core/backend/requestDiscipline.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { followStreams } from './followStreams.ts';
import { liveScreenShareService } from './liveScreenShareService.ts';
import type { LiveShareSession } from './liveShare.ts';
import type { LiveShareSubject } from './parts/listing.ts';

const shortestPause = 2_000;
const streamsOf = createSharedReads(requestDiscipline, 'streams-of');
const none: readonly LiveShareSession[] = [];

interface StreamsOf {
  readonly shares: readonly LiveShareSession[];
  /** Whether the first question has been answered. */
  readonly isKnown: boolean;
  /** Then somebody may be live who isn't among them. */
  readonly hasFailed: boolean;
}

/** What somebody shows right now, or what is shown in a community, as long as a view asks. */
export function useStreamsOf(subject: LiveShareSubject): StreamsOf {
  const key = JSON.stringify(subject);
  const streams = useLoaded(key, () => streamsOf.read(key, () => liveScreenShareService.listLiveSharesOf(subject)));
  const { reload } = streams;
  useEffect(() => {
    const readAnew = async () => {
      streamsOf.forget();
      reload();
    };
    const stop = followStreams(readAnew, shortestPause);
    return () => {
      stop();
      // Nobody hears of what changes until somebody looks again.
      streamsOf.forget();
    };
  }, [reload]);
  return {
    shares: streams.state === 'there' ? streams.data : none,
    isKnown: streams.state !== 'waiting',
    hasFailed: streams.state === 'failed',
  };
}
