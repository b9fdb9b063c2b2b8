import { useEffect } from 'react';
import { updaterService } from '#core/update/updaterService.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { UpdateProgress } from '#shell/update/UpdateProgress.tsx';
import { useUpdateStep } from '#shell/update/useUpdateStep.ts';
import { Button } from '#ui/controls/Button.tsx';
import { desktopText } from '../desktopText.ts';

/** The way to a newer version for whoever can't go on without it, as far as the host can lead there. */
export function OfferedUpdate() {
  const t = desktopText(useLocale());
  const { state, news, step } = useUpdateStep();
  useEffect(() => void updaterService.checkForUpdates(), []);
  if (!state.enabled) return <p className="app-startup-note">{t('schemaUpdater')}</p>;
  return (
    <>
      <p className="app-startup-note" role="status">
        {news}
      </p>
      <UpdateProgress percent={state.progress} />
      {step && (
        <div className="app-startup-actions">
          <Button kind="primary" size="l" onClick={step.take}>
            {step.label}
          </Button>
        </div>
      )}
    </>
  );
}
