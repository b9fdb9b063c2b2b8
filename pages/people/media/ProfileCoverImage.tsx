import { useState } from 'react';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { tintOf } from '#ui/people/tint.ts';
import { useProfileMedia } from './useProfileMedia.ts';
import './ProfileCoverImage.css';

export interface ProfileCoverImageProps {
  userId: string;
  /** Decides the tint, as an avatar's does. */
  seed?: string | undefined;
  /** Shows until the person's cover is known. */
  fallbackUrl?: string | null | undefined;
  /** What assistive technology says. Empty where the person's name stands beside it. */
  label?: string | undefined;
  className?: string | undefined;
}

/** The cover that somebody has now; without one, or when they hide it, the tint of their avatar. It fills its place. */
export function ProfileCoverImage({
  userId,
  seed = userId,
  fallbackUrl,
  label = '',
  className = '',
}: ProfileCoverImageProps) {
  const { record, state } = useProfileMedia(userId);
  const [failed, setFailed] = useState<string>();
  const url = record ? record.cover.url : fallbackUrl;
  return (
    <span
      className={`people-cover-image ${className}`}
      data-tint={tintOf(seed)}
      data-loading={state === 'loading' && !url}
      role="img"
      aria-label={label}
      aria-hidden={!label}
    >
      {url && url !== failed && <PageImage key={userId} src={url} alt="" onError={() => setFailed(url)} />}
    </span>
  );
}
