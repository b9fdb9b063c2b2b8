import { useState } from 'react';
import type { ProfilePieceProps } from '#people/profile/profilePlaces.ts';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { clipsText } from '../texts/clipsText.ts';
import { ConnectedProfileMedia } from './ConnectedProfileMedia.tsx';

/** The part of somebody's profile that has nothing but their clips and recordings. */
export function MediaPart(piece: ProfilePieceProps) {
  const { t } = clipsText.useTexts();
  const [isKnown, setKnown] = useState(false);
  return (
    <div className="clips-part">
      <ConnectedProfileMedia {...piece} onKnown={setKnown} />
      {isKnown && <EmptyRoom scene="shelf" title={t('library.empty')} />}
    </div>
  );
}
