import { isTooLong } from '../../deciding/isTooLong.ts';
import type { Economics, OfferTerms } from '../../programRecords.ts';
import { minorUnitsToAmountText, parseAmountText } from '../programMoney.ts';

/** In characters, of the scope and of what is said about the price. */
export const longestTerms = 4_000;

/** An offer that is being written, as it is typed. What isn't there yet is an empty text. */
export interface OfferForm {
  readonly amountText: string;
  readonly currency: Economics['price']['currency'] | '';
  readonly scope: string;
  readonly unit: Economics['unit'] | '';
  readonly quantityText: string;
  readonly startAt: string;
  readonly endAt: string;
  readonly pricingDescription: string;
  readonly validUntil: string;
}

/** Begins with what was proposed last. */
export const offerFormFromContent = (content: (Economics & Partial<OfferTerms>) | null): OfferForm => ({
  amountText: content ? minorUnitsToAmountText(content.price.amountMinor) : '',
  currency: content?.price.currency ?? '',
  scope: content?.scope ?? '',
  unit: content?.unit ?? '',
  quantityText: content ? `${content.quantity}` : '',
  startAt: content?.servicePeriod.startAt ?? '',
  endAt: content?.servicePeriod.endAt ?? '',
  pricingDescription: content?.pricingDescription ?? '',
  validUntil: content?.validUntil ?? '',
});

/** Of one piece or more. */
export const parseQuantityText = (typed: string): number | undefined =>
  /^[1-9]\d*$/.test(typed) && Number.isSafeInteger(Number(typed)) ? Number(typed) : undefined;

/** Which dates can't be, once they are there: a service ends after it has begun, and an offer holds for some time. */
export const findWrongDates = (
  { startAt, endAt, validUntil }: OfferForm,
  now: number,
): { readonly endAt: boolean; readonly validUntil: boolean } => ({
  endAt: Date.parse(endAt) <= Date.parse(startAt),
  validUntil: Date.parse(validUntil) <= now,
});

/** Nothing while something is missing or can't be. */
export function offerContentFromForm(form: OfferForm, now: number): OfferTerms | null {
  const { amountText, currency, scope, unit, quantityText, startAt, endAt, pricingDescription, validUntil } = form;
  const amountMinor = parseAmountText(amountText, currency);
  const quantity = parseQuantityText(quantityText);
  const isSaid = [scope, pricingDescription].every(text => text.trim() !== '' && !isTooLong(text, longestTerms));
  const wrong = findWrongDates(form, now);
  const isDated = [startAt, endAt, validUntil].every(text => !Number.isNaN(Date.parse(text)));
  if (!isSaid || !isDated || wrong.endAt || wrong.validUntil) return null;
  if (amountMinor === undefined || quantity === undefined || !currency || !unit) return null;
  return {
    price: { amountMinor, currency },
    scope,
    unit,
    quantity,
    servicePeriod: { startAt, endAt },
    pricingDescription,
    validUntil,
  };
}
