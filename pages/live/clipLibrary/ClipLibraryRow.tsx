import type { ReactNode } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { ClipStateNotice } from '../clips/ClipNotices.tsx';
import { formatClipDate, isPlayableClipState } from '../clips/clipMedia.ts';
import type { ClipItem } from '../clips/clipRecords.ts';
import { MediaTile } from '../clips/MediaTile.tsx';
import type { PagedLibrary } from '../clips/usePagedLibrary.ts';
import { clipsText } from '../texts/clipsText.ts';
import { MediaLibraryRow } from './parts/MediaLibraryRow.tsx';

interface ClipLibraryRowProps {
  library: PagedLibrary<ClipItem>;
  /** Who made them, where that isn't clear. */
  showsCreator?: boolean;
  beside?: ReactNode;
}

/** The clips of a place or a person. Each leads to the page where it plays. */
export function ClipLibraryRow({ library, showsCreator = false, beside }: ClipLibraryRowProps) {
  const { t, locale } = clipsText.useTexts();
  const { navigation } = useShell();
  return (
    <MediaLibraryRow title={t('library.clips')} library={library} beside={beside}>
      {(clip, leave) =>
        isPlayableClipState(clip.state) ? (
          <MediaTile
            title={clip.title}
            label={t('card.open', { title: clip.title })}
            thumbnailUrl={clip.thumbnailUrl}
            durationMs={clip.durationMs}
            isUpright={clip.orientation === '9:16'}
            facts={[
              showsCreator ? clip.creatorName : clip.communityName,
              clip.views !== null && t('library.views', { count: clip.views }),
              formatClipDate(clip.createdAt, locale),
            ]}
            onOpen={() => {
              leave();
              void navigation.open({ view: 'clips', clipId: clip.id });
            }}
          />
        ) : (
          <ClipStateNotice state={clip.state} />
        )
      }
    </MediaLibraryRow>
  );
}
