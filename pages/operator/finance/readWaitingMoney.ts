import type { Fresh } from '#business/contract/businessCalls.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import type { WaitingWork } from '../center/operatorDesks.ts';
import { listCardPayments } from './cardPayments.ts';
import { financeText } from './financeText.ts';
import { canBeIssued, isLate, manualInvoices, nameBuyer } from './invoices/manualInvoices.ts';
import { nameProduct } from './nameProduct.ts';

type Waiting = WaitingWork['first'][number];

const most = 5;

function count<Row>(
  answer: ServiceResult<Fresh<readonly Row[]>>,
  describe: (row: Row) => Waiting | undefined,
): ServiceResult<Fresh<WaitingWork>> {
  if (!answer.ok) return answer;
  const waiting = answer.data.data.map(describe).filter(one => one !== undefined);
  const first = waiting.toSorted((one, other) => one.since.localeCompare(other.since)).slice(0, most);
  return { ok: true, data: { ...answer.data, data: { count: waiting.length, first } } };
}

async function loadTexts() {
  const locale = localizationService.getLanguage();
  await financeText.load(locale);
  return { t: financeText.createTranslator(locale), locale };
}

export async function readWaitingPayments() {
  const [payments, texts] = await Promise.all([listCardPayments(), loadTexts()]);
  return count(payments, ({ id, productId, paymentRecordedAt }) => ({
    id,
    title: nameProduct(productId, texts),
    since: paymentRecordedAt ?? '',
  }));
}

/** Invoices that can be issued now. Those that are late come first. */
export async function readWaitingInvoices() {
  const [drafts, texts] = await Promise.all([manualInvoices.list(), loadTexts()]);
  return count(drafts, draft =>
    canBeIssued(draft)
      ? {
          id: draft.id,
          title: `${nameBuyer(draft)} · ${nameProduct(draft.productId, texts)}`,
          since: draft.paymentRecordedAt,
          ...(isLate(draft) && { urgency: 'urgent' }),
        }
      : undefined,
  );
}
