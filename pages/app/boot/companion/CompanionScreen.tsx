import '#i18n/locales/laterEnglish.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import './CompanionScreen.css';

/** The small windows have nothing to show yet; the tray opens them all the same, so they lead back. */
export function CompanionScreen() {
  const { t } = useTranslation('common');
  const { t: tSetup } = useTranslation('firstLaunch');
  return (
    <main className="boot-companion">
      <ErrorStateCard
        state="empty"
        icon="companion"
        title={t('socialError.unavailable')}
        retryLabel={tSetup('ready.enterZuvan')}
        onRetry={() => void bridge()?.companion?.returnToMain()}
      />
    </main>
  );
}
