import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { isBeingMade } from '../../clips/clipMedia.ts';
import { clipsService } from '../../clips/clipsService.ts';

const pause = 5000;
/** Then it takes longer than anybody waits. */
const mostReads = 12;

/** The recording of a stream that is over, followed while it is being prepared. Null when there is none. */
export function useRecording(liveId: string) {
  const recording = useLoaded(liveId, signal => clipsService.recording(liveId, signal));
  const isPrepared = recording.state !== 'there' || !recording.data || !isBeingMade(recording.data.state);
  const { reload } = recording;
  useEffect(() => {
    if (isPrepared) return;
    let reads = 0;
    const timer = setInterval(() => {
      reads += 1;
      if (reads === mostReads) clearInterval(timer);
      reload();
    }, pause);
    return () => clearInterval(timer);
  }, [isPrepared, reload]);
  return recording;
}
