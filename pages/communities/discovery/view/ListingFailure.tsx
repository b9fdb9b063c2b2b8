import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';

export function ListingFailure({ onRetry }: { onRetry(): void }) {
  const { t } = useTranslation('community');
  return <ErrorStateCard title={t('discovery.loadFailed')} retryLabel={t('discovery.tryAgain')} onRetry={onRetry} />;
}
