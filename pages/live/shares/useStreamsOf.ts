import { useEffect } from 'react';
import { requestDiscipline } from '#core/backend/requestDiscipline.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { followStreams } from './followStreams.ts';
import { liveScreenShareService } from './liveScreenShareService.ts';
import type { LiveShareSession } from './liveShare.ts';
import type { LiveShareSubject } from './parts/listing.ts';

const shortestPause = 2_000;
/** In milliseconds: several parts of a screen show the same streams. */
const lifetime = 2_000;
const keys = 'streams-of:';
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
  const streams = useLoaded(key, () =>
    requestDiscipline.share(keys + key, lifetime, () => liveScreenShareService.listLiveSharesOf(subject), {
      cacheIf: ({ ok }) => ok,
    }),
  );
  const { reload } = streams;
  useEffect(() => {
    const forget = () => requestDiscipline.invalidatePrefix(keys);
    const readAnew = async () => {
      forget();
      reload();
    };
    const stop = followStreams(readAnew, shortestPause);
    return () => {
      stop();
      // Nobody hears of what changes until somebody looks again.
      forget();
    };
  }, [reload]);
  return {
    shares: streams.state === 'there' ? streams.data : none,
    isKnown: streams.state !== 'waiting',
    hasFailed: streams.state === 'failed',
  };
}
