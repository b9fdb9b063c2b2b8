import type { ServiceError } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';

interface ListingFailureProps {
  error: ServiceError;
  onRetry(): void;
}

/** While the service's operators have turned Discover off, trying again can't help. */
export function ListingFailure({ error, onRetry }: ListingFailureProps) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  if (error.code === 'FEATURE_PAUSED')
    return <ErrorStateCard state="empty" title={tCommon('refusal.FEATURE_PAUSED')} />;
  return <ErrorStateCard title={t('discovery.loadFailed')} retryLabel={t('discovery.tryAgain')} onRetry={onRetry} />;
}
