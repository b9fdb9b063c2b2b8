import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { useProfileMedia } from './useProfileMedia.ts';

export interface ProfileCoverImageProps {
  userId: string;
  /** Shows until the person's cover is known. */
  fallbackUrl?: string | null | undefined;
  /** A low one heads a card, the others the person's own page. */
  height?: 'low' | 'page' | undefined;
}

/** The cover that somebody has now; without one, or when they hide it, the pattern of their id. */
export function ProfileCoverImage({ userId, fallbackUrl, height = 'page' }: ProfileCoverImageProps) {
  const { record, state } = useProfileMedia(userId);
  const picture = record ? record.cover.url : fallbackUrl;
  return <PlaceCover seed={userId} picture={picture} height={height} awaited={!record && state !== 'error'} />;
}
