import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { clipsText } from '../texts/clipsText.ts';
import { formatClipDate } from './clipMedia.ts';
import type { ClipItem } from './clipRecords.ts';
import './ClipCreator.css';

interface ClipCreatorProps {
  item: ClipItem;
  onCreator: (clip: ClipItem) => void;
}

/** Who made the clip, where and when. */
export function ClipCreator({ item, onCreator }: ClipCreatorProps) {
  const { locale } = clipsText.useTexts();
  const { creatorId, creatorName, communityName, createdAt } = item;
  return (
    <button type="button" className="clips-creator" onClick={() => onCreator(item)}>
      <MemberAvatar userId={creatorId} displayName={creatorName} imageAlt="" size={34} />
      <span>
        <strong>{creatorName}</strong>
        <small>{[communityName, formatClipDate(createdAt, locale)].filter(Boolean).join(' · ')}</small>
      </span>
    </button>
  );
}
