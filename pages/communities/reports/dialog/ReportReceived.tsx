import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { takeFocus } from '#ui/surroundings/takeFocus.ts';

/** Says who reads a report that has arrived, and what to do when that would be too late. */
export function ReportReceived({ isPrivate, onClose }: { isPrivate: boolean; onClose(): void }) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  // The button that sent the report is gone.
  const done = (
    <Button ref={takeFocus} kind="primary" onClick={onClose}>
      {tCommon('action.done')}
    </Button>
  );
  return (
    <Dialog
      open
      className="communities-report"
      kicker={t('reportForm.badge')}
      title={t('reportForm.received')}
      description={t(isPrivate ? 'reportForm.privateReceived' : 'reportForm.moderatorReceived')}
      actions={done}
      onClose={onClose}
    >
      <p>{t(isPrivate ? 'reportForm.privateScope' : 'reportForm.moderatorScope')}</p>
      <Notice tone="warning" icon="warning">
        {t('reportForm.emergency')}
      </Notice>
    </Dialog>
  );
}
