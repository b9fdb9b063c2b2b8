import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

export interface Invoice {
  readonly orderId: string;
  readonly number: string;
  readonly issuedAt: string;
  /** In kuruş. */
  readonly grossMinor: number;
}

interface InvoiceRow {
  order_id: string;
  number: string;
  issued_at: string;
  gross_minor: number;
  storage_path: string;
}

const listFailed = failure('INVOICES_READ_FAILED', 'The invoices could not be read.');
const fileFailed = failure('INVOICE_FILE_FAILED', 'The invoice could not be downloaded.');
const { getClient } = serviceBackend;

/** What the signed-in person has paid for. The backend shows each person their own. */
export const listMyInvoices = (userId: string): Promise<ServiceResult<Invoice[]>> =>
  ask(
    getClient,
    client =>
      client
        .from('invoices')
        .select('order_id, number, issued_at, gross_minor')
        .eq('user_id', userId)
        .order('issued_at', { ascending: false }),
    listFailed,
    (rows: Omit<InvoiceRow, 'storage_path'>[]) =>
      rows.map(({ order_id: orderId, number, issued_at: issuedAt, gross_minor: grossMinor }) => ({
        orderId,
        number,
        issuedAt,
        grossMinor,
      })),
  );

export const downloadInvoicePdf = (userId: string, orderId: string): Promise<ServiceResult<Blob>> =>
  ask(getClient, client => client.storage.from('invoices').download(`${userId}/${orderId}.pdf`), fileFailed);
