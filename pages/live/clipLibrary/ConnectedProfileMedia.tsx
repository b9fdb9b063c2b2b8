import { useEffect, useState } from 'react';
import { lookRegularly } from '#core/realtime/lookRegularly.ts';
import { AudienceChoice } from '#people/profile/AudienceChoice.tsx';
import type { ProfilePieceProps } from '#people/profile/profilePlaces.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { isBeingMade } from '../clips/clipMedia.ts';
import { clipsService } from '../clips/clipsService.ts';
import { openReplay } from '../clips/openReplay.ts';
import { useOwnClipNews } from '../clips/ownClipNews.ts';
import { useClipLibrary } from '../clips/useClipLibrary.ts';
import { ReplayShowcase } from '../replays/ReplayShowcase.tsx';
import { ClipLibraryRow } from './ClipLibraryRow.tsx';
import './ConnectedProfileMedia.css';
import { useRecordings } from './useRecordings.ts';

const pause = 5_000;

/** What somebody has shown live, on their profile: the best moments first, then whole streams. */
export function ConnectedProfileMedia({ userId, isOwn, cards, onKnown }: ProfilePieceProps) {
  const shell = useShell();
  const clips = useClipLibrary('profile', userId, cards.clips !== undefined);
  const recordings = useRecordings('profile', userId, cards.broadcasts !== undefined);

  const { refresh } = clips;
  useOwnClipNews(() => isOwn && refresh());
  const awaitedId = clips.page.items.find(({ state }) => isBeingMade(state))?.id;
  useEffect(() => {
    if (!awaitedId) return;
    // Only the clip itself: reading all anew takes people back to the beginning of a long list.
    async function look(id: string) {
      const clip = await clipsService.item(id);
      if (clip.ok && !(clip.data && isBeingMade(clip.data.state))) refresh();
    }
    return lookRegularly(() => look(awaitedId), pause);
  }, [awaitedId, refresh]);

  const [isShowcaseKnown, setShowcaseKnown] = useState(!cards.broadcasts);
  const isKnown = !clips.loading && !recordings.loading && isShowcaseKnown;
  useEffect(() => onKnown?.(isKnown), [onKnown, isKnown]);

  return (
    <div className="clips-profile">
      {(clips.error || recordings.error) && (
        <ErrorRetryCard
          onRetry={() => {
            clips.refresh();
            recordings.refresh();
          }}
        />
      )}
      <ClipLibraryRow
        library={clips}
        beside={isOwn && typeof cards.clips === 'string' && <AudienceChoice card="clips" audience={cards.clips} />}
      />
      {cards.broadcasts && (
        <ReplayShowcase
          subject={userId}
          own={isOwn}
          recent={recordings}
          onOpen={replay => void openReplay(shell, replay)}
          onClip={clipId => void shell.navigation.open({ view: 'clips', clipId })}
          onKnown={setShowcaseKnown}
          beside={
            typeof cards.broadcasts === 'string' && <AudienceChoice card="broadcasts" audience={cards.broadcasts} />
          }
        />
      )}
    </div>
  );
}
