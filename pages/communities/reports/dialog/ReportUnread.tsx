import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Notice } from '#ui/notices/Notice.tsx';

interface ReportUnreadProps {
  title: string;
  /** Whom the report would be about. */
  name: string;
  onClose(): void;
}

/** Where somebody runs a community alone, no moderator can help against them: leads to those who can. */
export function ReportUnread({ title, name, onClose }: ReportUnreadProps) {
  const { t } = useTranslation('community');
  const { t: tWindow } = useTranslation('navigation');
  const { navigation } = useShell();
  function openSupport() {
    onClose();
    void navigation.open({ view: 'support', topic: 'report-problem' });
  }
  const way = (
    <Button kind="primary" icon="support" onClick={openSupport}>
      {tWindow('nav.helpSupport.label')}
    </Button>
  );
  return (
    <Dialog
      open
      className="communities-report"
      kicker={t('reportForm.badge')}
      title={title}
      description={t('reportForm.unread', { name })}
      actions={way}
      onClose={onClose}
    >
      <Notice tone="warning" icon="warning">
        {t('reportForm.emergency')}
      </Notice>
    </Dialog>
  );
}
