import { offerDownload } from '#core/download/offerDownload.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { OperatorDeskProps } from '../../center/operatorDesks.ts';
import { DecisionDesk } from '../../deciding/DecisionDesk.tsx';
import { financeText } from '../financeText.ts';
import { nameProduct } from '../nameProduct.ts';
import { InvoicePane } from './InvoicePane.tsx';
import { type InvoiceDraft, isLate, manualInvoices, nameBuyer } from './manualInvoices.ts';

function stateOf(draft: InvoiceDraft) {
  if (draft.documentNumber) return { tone: 'success', text: 'invoice.issued' } as const;
  if (draft.adjustmentRequired) return { tone: 'warning', text: 'unbalanced' } as const;
  return isLate(draft)
    ? ({ tone: 'danger', text: 'invoice.late' } as const)
    : ({ tone: 'ember', text: 'invoice.open' } as const);
}

/** What has to be entered by hand on the portal of the tax authority. */
export function ManualInvoiceDraftsPanel({ reportWork }: OperatorDeskProps) {
  const texts = financeText.useTexts();
  const { t, locale } = texts;
  const lira = createMoneyFormat('TRY', locale);

  async function save() {
    const answer = await manualInvoices.writeCsv();
    if (answer.ok) offerDownload('gib-invoices.csv', answer.data, 'text/csv;charset=utf-8');
    else if (answer.error.code === 'INVALID_INVOICE_DRAFT') pushToast(t('invoice.notExported'), 'error');
    else pushFailure(answer.error);
  }
  return (
    <DecisionDesk<InvoiceDraft>
      title="desk.manualInvoices"
      load={manualInvoices.list}
      columns={[
        { key: 'buyer', label: t('invoice.buyer'), render: draft => <bdi>{nameBuyer(draft)}</bdi> },
        {
          key: 'product',
          label: t('invoice.product'),
          priority: 3,
          render: ({ productId }) => nameProduct(productId, texts),
        },
        {
          key: 'state',
          label: t('field.status'),
          priority: 2,
          render: draft => {
            const { tone, text } = stateOf(draft);
            return (
              <Tag size="m" tone={tone}>
                {t(text)}
              </Tag>
            );
          },
        },
        { key: 'total', label: t('field.total'), align: 'end', render: ({ grossMinor }) => lira.write(grossMinor) },
        {
          key: 'due',
          label: t('invoice.due'),
          align: 'end',
          priority: 2,
          render: ({ warningAt }) => dateTimeService.formatEventDay(warningAt, { timeZone: 'Europe/Istanbul' }),
        },
      ]}
      renderPane={(draft, pane) => <InvoicePane key={draft.id} draft={draft} reportWork={reportWork} {...pane} />}
      tools={
        <Button icon="download" onClick={save}>
          {t('invoice.export')}
        </Button>
      }
    />
  );
}
