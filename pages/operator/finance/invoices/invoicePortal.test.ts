import { expect, test } from 'vitest';
import { describeInvoiceProduct, quoteCsvCell, toPortalRecord, writeInvoiceCsv } from './invoicePortal.ts';
import type { InvoiceDraft } from './manualInvoices.ts';

const draft: InvoiceDraft = {
  id: 'order',
  orderId: 'order',
  provider: 'gib_portal_manual',
  productId: 'KIVO_500',
  currency: 'TRY',
  netMinor: 1_000,
  taxMinor: 200,
  grossMinor: 1_200,
  buyerName: '=Ada',
  buyerAddress: 'The "Mill"\n2 Lane',
  buyerTaxIdentifier: null,
  paymentRecordedAt: '2026-12-01T10:00:00Z',
  warningAt: '2026-12-08T10:00:00Z',
  accountantConfirmed: true,
  adjustmentRequired: false,
  documentNumber: null,
};

test.each([
  ['KIVO_10000', '10000 Kivo paketi'],
  ['KIVO_0500', undefined],
  ['KIVO_250', undefined],
])('the product %s stands on invoices as %s', (id, text) => expect(describeInvoiceProduct(id)).toBe(text));

test.each([
  ['=1+1', `"'=1+1"`],
  [' -2', `"' -2"`],
  ['\u200B@sum', `"'\u200B@sum"`],
  ['\tA', `"'\tA"`],
  ['A - B', '"A - B"'],
  ['"Mill"', '"""Mill"""'],
  [1_200, '"1200"'],
])('no spreadsheet takes %j for a formula', (value, cell) => expect(quoteCsvCell(value)).toBe(cell));

test.each([
  ['a wrong tax', { taxMinor: 201 }],
  ['a wrong sum', { grossMinor: 1_201 }],
  ['another currency', { currency: 'EUR' }],
  ['nobody who buys', { buyerName: '' }],
  ['something that isn’t sold', { productId: 'KIVO_1' }],
])('a draft with %s is no invoice', (_, wrong) => expect(toPortalRecord({ ...draft, ...wrong })).toBeUndefined());

test('the exported file has a line of names and one for each invoice', () => {
  const file = writeInvoiceCsv([toPortalRecord(draft)!]);
  expect(file).toMatch(/^\uFEFF"orderId","sellerName",.*"paymentRecordedAt"\r\n"order",/);
  expect(file).toContain(`"'=Ada","The ""Mill""\n2 Lane","","500 Kivo paketi","1","1000","200","1200","20","TRY"`);
  expect(file.endsWith('"2026-12-01T10:00:00Z"\r\n')).toBe(true);
});
