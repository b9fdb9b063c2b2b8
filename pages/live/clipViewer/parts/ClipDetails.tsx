import { ClipCreator } from '../../clips/ClipCreator.tsx';
import type { ClipItem } from '../../clips/clipRecords.ts';
import { ReplaySourceLink } from '../../clips/ReplaySourceLink.tsx';

export interface ClipDetailsProps {
  item: ClipItem;
  onOpenReplay: (clip: ClipItem) => void;
  onCreator: (clip: ClipItem) => void;
}

/** Who made the clip, what it is called, and the way to the whole stream. */
export function ClipDetails({ item, onOpenReplay, onCreator }: ClipDetailsProps) {
  const { title } = item;
  return (
    <div className="clips-details">
      <ClipCreator item={item} onCreator={onCreator} />
      {title && <h2>{title}</h2>}
      <ReplaySourceLink item={item} onOpenReplay={onOpenReplay} />
    </div>
  );
}
