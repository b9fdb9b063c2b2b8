/*
 * Shows a short section with two buttons. The first opens the report form as a dialog, and the
 * second leads to the support website or, where there is no address for it, to the help topic on
 * reporting a problem.
 */
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SupportSite } from './SupportSite.tsx';

/**
 * The form's code is fetched when the dialog asks for it, not along with this card. Later openings
 * get the module that is already loaded.
 */
const loadForm = async () => (await import('./FeedbackReportForm.tsx')).FeedbackReportForm;

/** The two ways to get help: a report to pass on, and the people who read it. */
export function SupportCard() {
  const { t } = useSettingsTranslation();
  const { dialogs, navigation } = useShell();
  return (
    <section id="diagnostics-support">
      <h3>{t('feedback.supportTitle')}</h3>
      <p>{t('feedback.supportBody')}</p>
      <div className="settings-actions">
        <Button kind="primary" onClick={() => dialogs.open(loadForm, {})}>
          {t('feedback.prepareReport')}
        </Button>
        <SupportSite
          otherwise={
            <Button icon="support" onClick={() => void navigation.open({ view: 'support', topic: 'report-problem' })}>
              {t('feedback.openSupport')}
            </Button>
          }
        />
      </div>
    </section>
  );
}
