import { useLoaded } from '#core/loading/useLoaded.ts';
import { isBeingMade } from '../../clips/clipMedia.ts';
import { clipsService } from '../../clips/clipsService.ts';
import { useFollowPreparation } from './useFollowPreparation.ts';

/** The recording of a stream that is over, followed while it is being prepared. Null when there is none. */
export function useRecording(liveId: string) {
  const recording = useLoaded(liveId, signal => clipsService.recording(liveId, signal));
  const isPrepared = recording.state !== 'there' || !recording.data || !isBeingMade(recording.data.state);
  useFollowPreparation(!isPrepared, recording.reload);
  return recording;
}
