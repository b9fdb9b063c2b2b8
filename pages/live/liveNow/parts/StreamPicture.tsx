import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import type { LiveShareSession } from '../../shares/liveShare.ts';

/** What Live Now knows of a stream: publishers choose a cover, of others there are frames. */
export type ShownShare = LiveShareSession & {
  readonly coverImageUrl?: string | null;
  readonly viewerCountKnown?: boolean;
  readonly broadcasterAvatarUrl?: string | null;
};

export type Frames = ReadonlyMap<string, { readonly url: string }>;

interface StreamPictureProps {
  share: ShownShare;
  frame: string | undefined;
}

/** How a stream looks, or a pattern of its own where nobody knows. */
export const StreamPicture = ({ share, frame }: StreamPictureProps) => (
  <PlaceCover seed={share.id} picture={share.coverImageUrl ?? frame} />
);
