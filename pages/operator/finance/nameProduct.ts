import { writeNumber } from '#i18n/languages/writeNumber.ts';
import type { financeText } from './financeText.ts';
import { packSizeOf } from './invoices/invoicePortal.ts';

/** What people have paid for, in the operator's language. On invoices it is called as the portal wants it. */
export function nameProduct(productId: string, { t, locale }: ReturnType<typeof financeText.useTexts>): string {
  const size = packSizeOf(productId);
  return size ? t('pack', { size: writeNumber(size, locale) }) : productId;
}
