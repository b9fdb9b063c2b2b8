import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { admitReaders } from '../center/admitReaders.ts';
import { type OperatorDesk, operatorDesks } from '../center/operatorDesks.ts';
import { overviewParts } from '../center/overviewParts.ts';

const keys = ['kivoReconciliation', 'kivoRefundsChargebacks', 'manualInvoices'] as const;

/** Whoever may read the ledger looks after all money. */
const admit = admitReaders(
  async () => (await import('./kivoFinance.ts')).kivoFinance.readRootKivoFinanceAdmission(),
  ...keys,
);

const desk = (
  key: (typeof keys)[number],
  rest: Pick<OperatorDesk, 'icon' | 'load' | 'loadSend' | 'readWaiting'>,
): OperatorDesk => ({
  namespace: 'finance',
  key,
  group: 'finance',
  admit,
  ...rest,
  label: locale => createTranslator('operations', locale)(`desk.${key}`),
});

export const feature: Feature = {
  name: 'operatorFinance',
  adds: [
    add(
      operatorDesks,
      10,
      desk('kivoReconciliation', {
        icon: 'grid',
        readWaiting: async () => (await import('./readWaitingMoney.ts')).readWaitingPayments(),
        load: async () => (await import('./CardPaymentReviewPanel.tsx')).CardPaymentReviewPanel,
        loadSend: async () => (await import('./cardPayments.ts')).sendPaymentNote,
      }),
    ),
    add(
      operatorDesks,
      20,
      desk('kivoRefundsChargebacks', {
        icon: 'refresh',
        load: async () => (await import('./RootKivoFinancePanel.tsx')).RootKivoFinancePanel,
        loadSend: async () => (await import('./sendKivoOperation.ts')).sendKivoOperation,
      }),
    ),
    add(
      operatorDesks,
      30,
      desk('manualInvoices', {
        icon: 'document',
        readWaiting: async () => (await import('./readWaitingMoney.ts')).readWaitingInvoices(),
        load: async () => (await import('./invoices/ManualInvoiceDraftsPanel.tsx')).ManualInvoiceDraftsPanel,
      }),
    ),
    add(overviewParts, 25, {
      name: 'kivo',
      load: async () => (await import('./BalanceOverview.tsx')).BalanceOverview,
    }),
    add(overviewParts, 26, {
      name: 'league',
      load: async () => (await import('./league/SupportLeagueThresholdCard.tsx')).SupportLeagueThresholdCard,
    }),
  ],
};
