import { useState } from 'react';
import { PersonalDataNotice } from '#account/legal/PersonalDataNotice.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { isUnclear } from '../contract/keepRequestId.ts';
import { useFresh } from '../contract/useFresh.ts';
import type { ShownProduct } from '../product/shownProduct.ts';
import { isCompleteReport, longestDetails, longestReason, type ProductReport } from './productReport.ts';
import { productReportService } from './productReportService.ts';

/** The button that sent the report is gone. */
const takeFocus = (button: HTMLElement | null) => button?.focus();

/** Tells those who look after the service what is wrong with a product. */
export function ReportProductDialog({ target, onClose }: DialogProps & { target: ShownProduct }) {
  const { t } = useTranslation('keeping');
  const { t: tCommon } = useTranslation('common');
  const context = useFresh('context', () => productReportService.readContext(target));
  const [reason, setReason] = useState('');
  const [details, setDetails] = useState('');
  /** Nobody knows whether it has arrived: it can only be sent again as it was. */
  const [unclear, setUnclear] = useState<ProductReport>();
  const [receivedId, setReceived] = useState<string>();
  const contextDigest = context.state === 'there' ? context.data.data.contextDigest : undefined;

  async function submit() {
    if (!contextDigest && !unclear) return undefined;
    const requestId = crypto.randomUUID();
    const report = unclear ?? { target, contextDigest: contextDigest!, reason, details, requestId };
    const answer = await productReportService.submit(report);
    setUnclear(isUnclear(answer) || (unclear && !answer.ok) ? report : undefined);
    if (answer.ok) setReceived(answer.data);
    else context.reload();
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
    <FormDialog
      title={t('report.title')}
      verb={t(unclear ? 'report.again' : 'report.send')}
      busyVerb={t('report.sending')}
      topic="reporting"
      isComplete={unclear !== undefined || (contextDigest !== undefined && isCompleteReport({ reason, details }))}
      onSubmit={submit}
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
      <Field label={t('report.reason')} required disabled={unclear !== undefined}>
        <TextInput maxLength={longestReason} value={reason} onChange={setReason} />
      </Field>
      <Field label={`${t('report.details')} (${tCommon('onboarding.optional')})`} disabled={unclear !== undefined}>
        <TextArea rows={4} maxLength={longestDetails} value={details} onChange={setDetails} />
      </Field>
      {unclear && <Notice tone="warning">{t('report.unclear')}</Notice>}
      <PersonalDataNotice context="report" />
    </FormDialog>
  );
}
