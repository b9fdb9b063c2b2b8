import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { StartupCard } from './card/StartupCard.tsx';

/** Stands in place of the workspace when its code can't be had, as in a browser whose connection has broken off. */
export function BrokenWorkspace({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation('common');
  return (
    <StartupCard icon="alert" title={t('status.error')}>
      <p>{t('socialError.network')}</p>
      <div className="app-startup-actions">
        <Button kind="primary" size="l" onClick={onRetry}>
          {t('action.tryAgain')}
        </Button>
      </div>
    </StartupCard>
  );
}
