import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { meetingCaptionsService } from '../meetingCaptionsService.ts';

/** Nobody is written down before everybody has agreed. Nothing for whom nobody asks, and who has answered. */
export function CaptionQuestion() {
  const { t } = useTranslation('voice');
  const captions = useShell().use(meetingCaptionsService);
  const { isAsked, isBusy, configured } = useShellValue(
    shell => shell.use(meetingCaptionsService),
    ({ consentRequired, consentDecision, isBusy, configured }) => ({
      isBusy,
      configured,
      isAsked: consentRequired && consentDecision === null,
    }),
  );
  if (!isAsked) return null;
  return (
    <section role="alert" className="meetings-caption-question" aria-label={t('meetingCaption.consentTitle')}>
      <h3>{t('meetingCaption.consentTitle')}</h3>
      <p>{t('meetingCaption.consentBody')}</p>
      <footer>
        <Button disabled={isBusy} onClick={() => captions.recordConsent('declined')}>
          {t('meetingCaption.decline')}
        </Button>
        <Button kind="primary" disabled={isBusy || !configured} onClick={() => captions.recordConsent('accepted')}>
          {t('meetingCaption.allow')}
        </Button>
      </footer>
    </section>
  );
}
