import { useEffect } from 'react';
import type { ProfilePieceProps } from '#people/profile/profilePlaces.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { audioPlayerText } from '../player/audioPlayerText.ts';
import { AudioShelf } from './AudioShelf.tsx';
import './ProfileAudioActivity.css';
import { useProfileAudio } from './useProfileAudio.ts';

/** What somebody hosts and publishes to hear, on their profile. Owners also find what they have saved. */
export function ProfileAudioActivity({ userId, isOwn, showsAudio = false, onKnown }: ProfilePieceProps) {
  const { t } = audioPlayerText.useTexts();
  const { shelves, toggleSaved } = useProfileAudio(userId, isOwn, showsAudio);
  const isKnown = !showsAudio || shelves.state !== 'waiting';
  useEffect(() => onKnown?.(isKnown), [onKnown, isKnown]);
  if (!showsAudio) return null;
  return (
    <div className="audio-profile">
      <WhenLoaded loaded={shelves} skeleton={null}>
        {({ made, saved }) => (
          <>
            <AudioShelf title={t('shelf.made')} items={made} onSave={toggleSaved} />
            <AudioShelf title={t('shelf.savedTitle')} items={saved} onSave={toggleSaved} />
          </>
        )}
      </WhenLoaded>
    </div>
  );
}
