import type { UiLanguageCode } from '#contract/languages.ts';
import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import { withoutCurrency } from '#i18n/translation/withoutCurrency.ts';
import { PROGRAM_CURRENCIES } from '../programRecords.ts';

const isAmount = (amountMinor: number) => Number.isSafeInteger(amountMinor) && amountMinor >= 0;

/** Hundredths as they are, however large the amount: nothing of an agreement is rounded. */
export function minorUnitsToAmountText(amountMinor: number): string {
  if (!isAmount(amountMinor)) throw new RangeError('INVALID_PROGRAM_AMOUNT');
  const digits = `${amountMinor}`.padStart(3, '0');
  return `${digits.slice(0, -2)}.${digits.slice(-2)}`;
}

/** What somebody has typed in hundredths, or nothing where that isn't an amount with at most two of their digits. */
export function parseAmountText(typed: string, currency: string): number | undefined {
  const found = /^(\d+)(?:[.,](\d{1,2}))?$/.exec(withoutCurrency(typed, currency));
  const amountMinor = found ? Number(`${found[1]}${(found[2] ?? '').padEnd(2, '0')}`) : Number.NaN;
  return isAmount(amountMinor) ? amountMinor : undefined;
}

export function formatProgramMoney(amountMinor: number, currency: string, locale: UiLanguageCode): string {
  if (!isAmount(amountMinor)) throw new RangeError('INVALID_PROGRAM_AMOUNT');
  if (!PROGRAM_CURRENCIES.some(known => known === currency)) throw new RangeError('INVALID_PROGRAM_CURRENCY');
  return createMoneyFormat(currency, locale, true).writeDigits(`${amountMinor}`);
}
