import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { BroadcastLibraryRow } from '#live/clipLibrary/BroadcastLibraryRow.tsx';
import { ClipLibraryRow } from '#live/clipLibrary/ClipLibraryRow.tsx';
import { useRecordings } from '#live/clipLibrary/useRecordings.ts';
import { useOwnClipNews } from '#live/clips/ownClipNews.ts';
import { useClipLibrary } from '#live/clips/useClipLibrary.ts';
import { Button } from '#ui/controls/Button.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';

/** What viewers can see again, or that there is nothing yet. */
export function OwnMedia({ userId }: { userId: string }) {
  const { t } = useTranslation('publisher');
  const { t: tCommon } = useTranslation('common');
  const clips = useClipLibrary('profile', userId, true);
  useOwnClipNews(clips.refresh);
  const recordings = useRecordings('profile', userId, true);
  const libraries = [clips, recordings];
  const failed = libraries.filter(({ error }) => error);
  const isEmpty = libraries.every(({ page, loading }) => !loading && !page.items.length);
  const faults = [clips.error && t('studio.clipsFailed'), recordings.error && t('studio.replaysFailed')].filter(
    Boolean,
  );
  const said = faults.join(' ') || (isEmpty && `${t('studio.noClips')} ${t('studio.noReplays')}`);
  return (
    <>
      <ClipLibraryRow library={clips} />
      <BroadcastLibraryRow library={recordings} />
      {said && (
        <GroupHeading
          hint={said}
          action={
            failed.length > 0 && (
              <Button
                kind="quiet"
                size="s"
                onClick={() => {
                  for (const { refresh } of failed) refresh();
                }}
              >
                {tCommon('action.retry')}
              </Button>
            )
          }
        >
          {t('studio.media')}
        </GroupHeading>
      )}
    </>
  );
}
