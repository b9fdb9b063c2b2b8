import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Heard } from '#ui/controls/Heard.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Notice } from '#ui/notices/Notice.tsx';

/** Stands there until it is known where somebody may post. */
export function PlacesAwaited({ hasFailed, onRetry }: { hasFailed: boolean; onRetry: () => void }) {
  const { t } = useTranslation('feed');
  if (hasFailed) {
    return (
      <Notice tone="warning" action={{ label: t('retry'), onSelect: onRetry }}>
        {t('home.post.loadFailed')}
      </Notice>
    );
  }
  return (
    // Until the text is there, letters choose nothing.
    <div tabIndex={-1} data-dialog-initial-focus>
      <span role="status">
        <Heard>{t('loading')}</Heard>
      </span>
      <Skeleton rows={2} />
    </div>
  );
}
