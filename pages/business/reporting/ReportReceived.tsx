import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { takeFocus } from '#ui/surroundings/takeFocus.ts';
import type { ReportReceipt } from './report.ts';

interface ReportReceivedProps {
  /** Of the dialog in which it was written. */
  title: string;
  receipt: ReportReceipt;
  onClose(): void;
}

/** What somebody can refer to later. It stays until they close it. */
export function ReportReceived({ title, receipt, onClose }: ReportReceivedProps) {
  const { t } = useTranslation('keeping');
  const { t: tCommon } = useTranslation('common');
  return (
    <Dialog
      open
      kicker={title}
      title={t('report.received')}
      closeLabel={t('report.close')}
      description={t('report.receipt')}
      actions={
        // The one that sent the report is gone.
        <Button ref={takeFocus} kind="primary" onClick={onClose}>
          {tCommon('action.close')}
        </Button>
      }
      onClose={onClose}
    >
      <KeyValue
        rows={[
          { label: t('report.id'), value: receipt.reportId },
          { label: t('report.intakeId'), value: receipt.intakeId },
          { label: t('report.status'), value: t(`report.status.${receipt.status}`) },
        ]}
      />
    </Dialog>
  );
}
