import { appConfiguration } from '#core/config/appConfiguration.ts';
import { remoteConfigService } from '#core/flags/remoteConfigService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { openOutside } from '#shell/links/openOutside.ts';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

const loadForm = async () => (await import('./FeedbackReportForm.tsx')).FeedbackReportForm;

/** The two ways to get help: a report to pass on, and the people who read it. */
export function SupportCard() {
  const { t } = useSettingsTranslation();
  const { dialogs } = useShell();

  async function openSupport() {
    const address = remoteConfigService.getSnapshot().urls.supportUrl || `${appConfiguration.appOrigin}/support`;
    if (await openOutside(address)) pushToast(t('feedback.supportOpened'), 'success');
  }
  return (
    <section id="diagnostics-support">
      <h3>{t('feedback.supportTitle')}</h3>
      <p>{t('feedback.supportBody')}</p>
      <div className="settings-actions">
        <Button kind="primary" onClick={() => dialogs.open(loadForm, {})}>
          {t('feedback.prepareReport')}
        </Button>
        <Button icon="externalLink" onClick={() => void openSupport()}>
          {t('feedback.openSupport')}
        </Button>
      </div>
    </section>
  );
}
