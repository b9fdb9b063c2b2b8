import { useFresh } from '#business/contract/useFresh.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { sending } from '../center/sending.ts';
import { DecisionDesk } from '../deciding/DecisionDesk.tsx';
import { DecisionPane } from '../deciding/DecisionPane.tsx';
import { BalanceTag } from './BalanceTag.tsx';
import { type CardPayment, listCardPayments, sendPaymentNote } from './cardPayments.ts';
import { financeText } from './financeText.ts';
import { balances, kivoFinance } from './kivoFinance.ts';
import { nameProduct } from './nameProduct.ts';
import './CardPaymentReviewPanel.css';

/** Whether the ledger of Kivo adds up, and the card payments that don't fit their order. */
export function CardPaymentReviewPanel() {
  const texts = financeText.useTexts();
  const { t, locale } = texts;
  const lira = createMoneyFormat('TRY', locale);
  const nameOf = ({ productId }: CardPayment) => nameProduct(productId, texts);
  const timeOf = ({ paymentRecordedAt: paid }: CardPayment) => paid && dateTimeService.formatCompactDateTime(paid);
  return (
    <DecisionDesk<CardPayment>
      title="desk.kivoReconciliation"
      listLabel={t('paymentsTitle')}
      load={listCardPayments}
      empty={t('noPayments')}
      columns={[
        { key: 'product', label: t('payments'), render: nameOf },
        { key: 'total', label: t('field.total'), align: 'end', render: one => lira.write(one.grossMinor) },
        { key: 'paid', label: t('field.paid'), align: 'end', priority: 2, render: timeOf },
      ]}
      renderPane={(payment, pane) => (
        <DecisionPane<'note'>
          key={payment.id}
          {...pane}
          recordId={payment.id}
          title={nameOf(payment)}
          shortest={5}
          reasonLabel={t('reviewReason')}
          recorded={() => t('noteSaved')}
          decisions={[{ name: 'note', verb: t('verb.note'), kind: 'primary', hint: t('hint.note') }]}
          decide={(_, reason, requestId) => sending(sendPaymentNote, [payment.orderId, reason, requestId])}
        >
          <KeyValue
            rows={[
              { label: t('field.total'), value: lira.write(payment.grossMinor) },
              ...(payment.paymentRecordedAt ? [{ label: t('field.paid'), value: timeOf(payment) }] : []),
              { label: t('field.order'), value: payment.orderId },
            ]}
          />
        </DecisionPane>
      )}
    >
      <RootKivoBalancePanel />
    </DecisionDesk>
  );
}

function RootKivoBalancePanel() {
  const { t, locale } = financeText.useTexts();
  const loaded = useFresh('kivo', kivoFinance.readRootKivoFinanceAdmission);
  return (
    <div className="operator-balances">
      <WhenLoaded loaded={loaded}>
        {({ data }) => {
          const rows = balances.map(name => ({ label: t(`balance.${name}`), value: writeNumber(data[name], locale) }));
          return (
            <>
              <p
                data-equation-difference={data.difference}
                data-reconciliation={data.isBalanced ? 'BALANCED' : 'REVIEW_REQUIRED'}
              >
                {t('kivo')} <BalanceTag isBalanced={data.isBalanced} />
              </p>
              <Stats rows={rows.slice(0, 4)} />
              <Stats
                rows={[
                  ...rows.slice(4),
                  {
                    label: t('balance.creators'),
                    value: createMoneyFormat('TRY', locale).write(data.creatorAccrualMinor),
                  },
                  ...(data.difference
                    ? [{ label: t('balance.difference'), value: writeNumber(data.difference, locale) }]
                    : []),
                ]}
              />
            </>
          );
        }}
      </WhenLoaded>
    </div>
  );
}
