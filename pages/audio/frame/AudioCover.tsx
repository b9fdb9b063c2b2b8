import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import type { RadioSession } from '../catalogue/audioRecords.ts';
import './AudioCover.css';

interface AudioCoverProps {
  audio: Pick<RadioSession, 'id' | 'coverUrl'>;
  large?: boolean;
}

/** Square, and large where the episode or broadcast is open. */
export const AudioCover = ({ audio, large }: AudioCoverProps) => (
  <span className="audio-cover" data-large={large}>
    <PlaceCover seed={audio.id} picture={audio.coverUrl} height={large ? 'tall' : 'strip'} />
  </span>
);
