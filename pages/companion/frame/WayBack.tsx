import { bridge } from '#core/bridge/bridge.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';

/** Stands where a small window has nothing to show: the main one has, or asks who is there. */
export function WayBack() {
  const { t } = useTranslation('messaging');
  const { t: tSetup } = useTranslation('firstLaunch');
  return (
    <ErrorStateCard
      state="empty"
      icon="companion"
      title={t('companion.inMainWindow')}
      retryLabel={tSetup('ready.enterZuvan')}
      onRetry={() => void bridge()?.companion?.returnToMain()}
    />
  );
}
