import { useState } from 'react';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writePercent } from '#i18n/languages/writePercent.ts';
import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import { formatMinorUnits } from '#i18n/translation/minorUnits.ts';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { DeskPane } from '../../center/DeskPane.tsx';
import type { OperatorDeskProps } from '../../center/operatorDesks.ts';
import { financeText } from '../financeText.ts';
import { InvoiceDocumentDialog } from './InvoiceDocumentDialog.tsx';
import { type ManualInvoicePortalRow, toPortalRecord } from './invoicePortal.ts';
import { canBeIssued, type InvoiceDraft, nameBuyer } from './manualInvoices.ts';

interface InvoicePaneProps extends Pick<OperatorDeskProps, 'reportWork'> {
  draft: InvoiceDraft;
  onChanged: () => void;
  onClose: () => void;
}

/** The last digits are enough to compare it with a document. */
const mask = (secret: string) => secret.replaceAll(/.(?=.{3})/gu, '•');

/** When an invoice was paid, as people write a date. The portal counts the days of Istanbul. */
const writeDay = (time: string) =>
  new Intl.DateTimeFormat(dateTimeService.getTag(), { dateStyle: 'medium', timeZone: 'Europe/Istanbul' }).format(
    Date.parse(time),
  );

/** As the portal wants to have amounts: in lira, with a comma and without anything between thousands. */
const writePlain = (minor: number) => formatMinorUnits(minor, 'TRY', 'tr');

/** Every value that the portal asks for, to be copied there one by one, and the place for the document that comes of it. */
export function InvoicePane({ draft, reportWork, onChanged, onClose }: InvoicePaneProps) {
  const { t, locale } = financeText.useTexts();
  const [isRecording, setRecording] = useState(false);
  const record = toPortalRecord(draft);
  const lira = createMoneyFormat('TRY', locale);
  const amount = (minor: number) => ({ shown: lira.write(minor), copied: writePlain(minor) });

  /** In the order of the portal. */
  function* valuesOf(portal: ManualInvoicePortalRow) {
    yield { label: t('invoice.seller'), copied: portal.sellerName };
    yield { label: 'VKN', copied: portal.sellerTaxNumber };
    yield { label: t('invoice.buyer'), copied: portal.buyerName };
    yield { label: t('invoice.address'), copied: portal.buyerAddress };
    yield {
      label: t('invoice.taxId'),
      copied: portal.buyerTaxIdentifier,
      shown: mask(String(portal.buyerTaxIdentifier)),
    };
    yield { label: t('invoice.product'), copied: portal.description };
    yield { label: t('invoice.quantity'), copied: portal.quantity };
    yield { label: t('invoice.net'), ...amount(draft.netMinor) };
    yield {
      label: t('invoice.vatRate'),
      copied: portal.vatPercent,
      shown: writePercent(Number(portal.vatPercent) / 100, locale),
    };
    yield { label: t('invoice.vat'), ...amount(draft.taxMinor) };
    yield { label: t('field.total'), ...amount(draft.grossMinor) };
    yield { label: t('invoice.website'), copied: portal.website };
    yield { label: t('invoice.method'), copied: portal.paymentMethod };
    yield { label: t('invoice.processor'), copied: portal.paymentProcessor };
    yield { label: t('field.paid'), copied: writeDay(draft.paymentRecordedAt) };
  }
  const values = record
    ? Array.from(valuesOf(record), ({ copied, ...rest }) => ({
        ...rest,
        copied: String(copied).replaceAll(/[\r\n]+/g, ' '),
      }))
    : [];
  const copy = (text: string) => void copyWithNotice(text, t('invoice.copied'));
  const canRecord = record && canBeIssued(draft);
  return (
    <DeskPane
      title={nameBuyer(draft)}
      onClose={onClose}
      foot={
        record && (
          <>
            <Button icon="copy" onClick={() => copy(values.map(({ copied }) => copied).join('\n'))}>
              {t('invoice.copyAll')}
            </Button>
            {canRecord && (
              <Button kind="primary" onClick={() => setRecording(true)}>
                {t('invoice.record')}
              </Button>
            )}
          </>
        )
      }
    >
      {draft.documentNumber && (
        <Notice tone="success" icon="checkCircle">
          {t('invoice.recordedAs', { number: draft.documentNumber })}
        </Notice>
      )}
      {!record && (
        <Notice tone="danger" icon="warning">
          {t('invoice.invalid')}
        </Notice>
      )}
      {draft.adjustmentRequired && (
        <Notice tone="warning" icon="warning">
          {t('invoice.adjustment')}
        </Notice>
      )}
      {!draft.accountantConfirmed && (
        <Notice tone="warning" icon="warning">
          {t('invoice.unconfirmed')}
        </Notice>
      )}
      <div>
        {values
          .filter(({ copied }) => copied !== '')
          .map(({ label, copied, shown = copied }) => (
            <ListRow
              key={label}
              title={<bdi>{shown}</bdi>}
              detail={label}
              end={
                <IconButton
                  icon="copy"
                  size="s"
                  label={t('invoice.copyAria', { name: label })}
                  onClick={() => copy(copied)}
                />
              }
            />
          ))}
      </div>
      <KeyValue rows={[{ label: t('invoice.due'), value: writeDay(draft.warningAt) }]} />
      {isRecording && (
        <InvoiceDocumentDialog
          orderId={draft.orderId}
          buyer={nameBuyer(draft)}
          reportWork={reportWork}
          onDone={() => {
            setRecording(false);
            onChanged();
          }}
          onClose={() => setRecording(false)}
        />
      )}
    </DeskPane>
  );
}
