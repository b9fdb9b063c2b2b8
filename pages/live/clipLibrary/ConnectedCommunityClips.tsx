import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { ConnectedClipCards, mostCards } from '../clipCards/ConnectedClipCards.tsx';
import { useClipLibrary } from '../clips/useClipLibrary.ts';
import { clipsText } from '../texts/clipsText.ts';
import { BroadcastLibraryRow } from './BroadcastLibraryRow.tsx';
import { ClipLibraryRow } from './ClipLibraryRow.tsx';
import { useRecordings } from './useRecordings.ts';

/** What was live in a community: the best moments, and whole streams. */
export function ConnectedCommunityClips({ communityId }: { communityId: string }) {
  const { t } = clipsText.useTexts();
  const clips = useClipLibrary('community', communityId);
  const recordings = useRecordings('community', communityId);
  const isEmpty = !clips.page.items.length && !recordings.page.items.length;
  if (isEmpty && (clips.loading || recordings.loading)) return <Skeleton shape="card" />;
  return (
    <>
      {clips.error && <ErrorRetryCard onRetry={() => clips.refresh()} />}
      <ConnectedClipCards surface="community" subject={communityId} />
      {clips.page.items.length > mostCards && <ClipLibraryRow library={clips} showsCreator />}
      {recordings.error && !clips.error && <ErrorRetryCard onRetry={() => recordings.refresh()} />}
      <BroadcastLibraryRow library={recordings} />
      {isEmpty && !clips.error && !recordings.error && (
        <EmptyRoom scene="shelf" title={t('library.empty')} text={t('library.emptyText')} />
      )}
    </>
  );
}
