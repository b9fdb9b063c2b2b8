import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { formatClipDate } from '../../clips/clipMedia.ts';
import type { ClipItem } from '../../clips/clipRecords.ts';
import { ReplaySourceLink } from '../../clips/ReplaySourceLink.tsx';
import { clipScreensText } from '../../texts/clipScreensText.ts';

export interface ClipDetailsProps {
  item: ClipItem;
  onOpenReplay: (clip: ClipItem) => void;
  onCreator: (clip: ClipItem) => void;
}

/** Who made the clip, what it is called, and the way to the whole stream. */
export function ClipDetails({ item, onOpenReplay, onCreator }: ClipDetailsProps) {
  const { locale } = clipScreensText.useTexts();
  const { creatorId, creatorName, communityName, createdAt, title } = item;
  return (
    <div className="clips-details">
      <button type="button" onClick={() => onCreator(item)}>
        <MemberAvatar userId={creatorId} displayName={creatorName} imageAlt="" size={34} />
        <span>
          <strong>{creatorName}</strong>
          <small>{[communityName, formatClipDate(createdAt, locale)].filter(Boolean).join(' · ')}</small>
        </span>
      </button>
      {title && <h2>{title}</h2>}
      <ReplaySourceLink item={item} onOpenReplay={onOpenReplay} />
    </div>
  );
}
