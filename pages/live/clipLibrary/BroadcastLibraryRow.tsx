import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { formatClipDate } from '../clips/clipMedia.ts';
import type { ReplayItem } from '../clips/clipRecords.ts';
import { MediaTile } from '../clips/MediaTile.tsx';
import { openReplay } from '../clips/openReplay.ts';
import type { PagedLibrary } from '../clips/usePagedLibrary.ts';
import { clipsText } from '../texts/clipsText.ts';
import { MediaLibraryRow } from './parts/MediaLibraryRow.tsx';

/** A recording that says nothing of its state is there. */
const isThere = ({ fullReplayAvailable, state = 'READY' }: ReplayItem): boolean =>
  fullReplayAvailable !== false && ['READY', 'PUBLISHED', 'UNLISTED'].includes(state.toUpperCase());

/** The whole streams of a place or a person. */
export function BroadcastLibraryRow({ library }: { library: PagedLibrary<ReplayItem> }) {
  const { t, locale } = clipsText.useTexts();
  const shell = useShell();
  const describeAudience = ({ peakViewers, views }: ReplayItem) => {
    if (peakViewers !== null) return t('library.viewers', { count: peakViewers });
    return views !== null && t('library.views', { count: views });
  };
  return (
    <MediaLibraryRow title={t('library.recordings')} library={library}>
      {(replay, leave) => (
        <MediaTile
          title={replay.title}
          label={t('card.open', { title: replay.title })}
          thumbnailUrl={replay.thumbnailUrl}
          durationMs={replay.durationMs}
          disabled={!isThere(replay)}
          facts={[
            formatClipDate(replay.createdAt, locale),
            describeAudience(replay),
            !isThere(replay) && t('state.unavailable'),
          ]}
          onOpen={() => {
            leave();
            void openReplay(shell, replay);
          }}
        />
      )}
    </MediaLibraryRow>
  );
}
