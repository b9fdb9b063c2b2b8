import { useEffect } from 'react';
import { isReleaseFeatureEnabled } from '#core/config/releaseManifest.ts';
import type { ProfilePieceProps } from '#people/profile/profilePlaces.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { isEpisode } from '../catalogue/isEpisode.ts';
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
  const offersRadio = isReleaseFeatureEnabled('radio');
  const offersPodcasts = isReleaseFeatureEnabled('podcasts');
  return (
    <div className="audio-profile">
      <WhenLoaded loaded={shelves} skeleton={null} failure={t('shelf.failed')}>
        {({ made, saved }) => {
          // Most people make nothing to hear, and nobody has to read that.
          if (!made.length && !saved.length) return null;
          const shared = { onSave: toggleSaved };
          const sessions = made.filter(item => !isEpisode(item));
          return (
            <>
              {offersRadio && (
                <AudioShelf {...shared} title={t('shelf.sessions')} items={sessions} empty={t('shelf.noSessions')} />
              )}
              {offersPodcasts && (
                <AudioShelf
                  {...shared}
                  title={t('shelf.episodes')}
                  items={made.filter(isEpisode)}
                  empty={t('shelf.noEpisodes')}
                />
              )}
              {isOwn && (
                <AudioShelf {...shared} title={t('shelf.savedTitle')} items={saved} empty={t('shelf.noSaved')} />
              )}
            </>
          );
        }}
      </WhenLoaded>
    </div>
  );
}
