import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { useFresh } from '../contract/useFresh.ts';
import type { ShownProduct } from '../product/shownProduct.ts';
import { productReportService } from './productReportService.ts';
import { ReportForm } from './ReportForm.tsx';
import type { Report } from './report.ts';

/** The button that sent the report is gone. */
const takeFocus = (button: HTMLElement | null) => button?.focus();

/** Tells those who look after the service what is wrong with a product. */
export function ReportProductDialog({ target, onClose }: DialogProps & { target: ShownProduct }) {
  const { t } = useTranslation('keeping');
  const { t: tCommon } = useTranslation('common');
  const context = useFresh('context', () => productReportService.readContext(target));
  const [receivedId, setReceived] = useState<string>();

  async function send(report: Report) {
    const answer = await productReportService.submit(target, report);
    if (answer.ok) setReceived(answer.data);
    return answer;
  }
  if (receivedId) {
    return (
      <Dialog
        open
        size="s"
        kicker={t('report.title')}
        title={t('report.received')}
        description={t('report.receipt')}
        actions={
          <Button ref={takeFocus} kind="primary" onClick={onClose}>
            {tCommon('action.done')}
          </Button>
        }
        onClose={onClose}
      >
        <KeyValue rows={[{ label: t('report.id'), value: receivedId }]} />
      </Dialog>
    );
  }
  return (
    <ReportForm
      title={t('report.title')}
      topic="reporting"
      context={context}
      send={send}
      onDone={() => undefined}
      onClose={onClose}
    >
      <section aria-label={t('report.about')}>
        <WhenLoaded loaded={context} skeleton={<Skeleton rows={1} />} topic="reporting">
          {({ data: { productName, variantTitle } }) => (
            <ListRow start={<Icon name="package" />} title={productName} detail={variantTitle} />
          )}
        </WhenLoaded>
      </section>
    </ReportForm>
  );
}
