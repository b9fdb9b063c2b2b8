import type { Fresh } from '#business/contract/businessCalls.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { WaitingWork } from '../center/operatorDesks.ts';
import { listCardPayments } from './cardPayments.ts';
import { describeInvoiceProduct } from './invoicePortal.ts';
import { manualInvoices } from './manualInvoices.ts';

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

const nameOf = ({ productId }: { productId: string }) => describeInvoiceProduct(productId) ?? productId;

export const readWaitingPayments = async () =>
  count(await listCardPayments(), payment => ({
    ...{ id: payment.id, title: nameOf(payment), since: payment.paymentRecordedAt ?? '' },
  }));

/** Invoices that can be issued now. Those that are late come first. */
export const readWaitingInvoices = async () =>
  count(await manualInvoices.list(), draft =>
    draft.documentNumber || draft.adjustmentRequired
      ? undefined
      : {
          ...{ id: draft.id, title: `${draft.buyerName} · ${nameOf(draft)}`, since: draft.paymentRecordedAt },
          ...(Date.parse(draft.warningAt) < Date.now() && { urgency: 'urgent' }),
        },
  );
