import { useState } from 'react';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { tintOf } from '#ui/people/tint.ts';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import { liveBroadcasterName } from '../../texts/broadcastLabels.ts';
import './StreamCover.css';

/** What Live Now knows of a stream: publishers choose a cover, of others there are frames. */
export type ShownShare = LiveShareSession & {
  readonly coverImageUrl?: string | null;
  readonly viewerCountKnown?: boolean;
  readonly broadcasterAvatarUrl?: string | null;
  readonly badge?: 'creator' | 'publisher' | null;
  readonly contentWarning?: string;
  readonly isAgeRestricted?: boolean;
  readonly previewUrl?: string | null;
};

export type Frames = ReadonlyMap<string, { readonly url: string }>;

interface StreamCoverProps {
  share: ShownShare;
  frame: string | undefined;
}

/** How a stream looks, or who shows it as long as nobody knows. */
export function StreamCover({ share, frame }: StreamCoverProps) {
  const picture = share.coverImageUrl ?? frame;
  const [broken, setBroken] = useState<string>();
  return (
    <span className="live-picture" data-tint={tintOf(share.broadcasterUserId)}>
      {picture && picture !== broken ? (
        <PageImage src={picture} alt="" onError={() => setBroken(picture)} />
      ) : (
        <MemberAvatar
          userId={share.broadcasterUserId}
          avatarUrl={share.broadcasterAvatarUrl}
          displayName={liveBroadcasterName(share)}
          size={72}
          imageAlt=""
        />
      )}
    </span>
  );
}
