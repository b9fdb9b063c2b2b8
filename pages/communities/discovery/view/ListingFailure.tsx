import { useFailure } from '#core/loading/useFailure.ts';
import type { Loaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';

/** While the service's operators have turned Discover off, trying again can't help. */
export function ListingFailure({ listing }: { listing: Loaded<unknown> }) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  if (useFailure(listing)?.code === 'FEATURE_PAUSED')
    return <ErrorStateCard state="empty" title={tCommon('refusal.FEATURE_PAUSED')} />;
  return (
    <ErrorStateCard title={t('discovery.loadFailed')} retryLabel={t('discovery.tryAgain')} onRetry={listing.reload} />
  );
}
