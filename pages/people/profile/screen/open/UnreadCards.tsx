import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';

/** In place of what somebody shows of their doings, when nobody could say what that is. */
export function UnreadCards({ onRetry }: { onRetry(): void }) {
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  return (
    <ErrorStateCard
      title={t('pageRefusal.PROFILE_READ_FAILED')}
      retryLabel={tCommon('action.tryAgain')}
      onRetry={onRetry}
    />
  );
}
