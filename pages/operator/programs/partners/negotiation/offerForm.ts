import { isTooLong } from '../../deciding/isTooLong.ts';
import type { Economics, OfferTerms } from '../../programRecords.ts';

/** In characters, of the scope and of what is said about the price. */
export const longestTerms = 4_000;

/** An offer that is being written. */
export interface OfferDraft {
  readonly amount: number | null;
  readonly currency: Economics['price']['currency'];
  readonly unit: Economics['unit'];
  readonly quantity: number | null;
  readonly scope: string;
  readonly pricing: string;
  readonly startAt: Date | null;
  readonly endAt: Date | null;
  readonly validUntil: Date | null;
}

/** Begins with what was proposed last; until when it holds is always said anew. */
export const offerFormFromContent = (last: Economics | null): OfferDraft => ({
  amount: last && last.price.amountMinor / 100,
  currency: last?.price.currency ?? 'TRY',
  unit: last?.unit ?? 'post',
  quantity: last?.quantity ?? 1,
  scope: last?.scope ?? '',
  pricing: last?.pricingDescription ?? '',
  startAt: last && new Date(last.servicePeriod.startAt),
  endAt: last && new Date(last.servicePeriod.endAt),
  validUntil: null,
});

/** Which dates can't be, once they are there: a service ends after it has begun, and an offer holds for some time. */
export function findWrongDates(
  { startAt, endAt, validUntil }: OfferDraft,
  now = Date.now(),
): { readonly endAt: boolean; readonly validUntil: boolean } {
  return {
    endAt: startAt !== null && endAt !== null && endAt <= startAt,
    validUntil: validUntil !== null && validUntil.getTime() <= now,
  };
}

/** Nothing while something is missing or can't be. */
export function offerContentFromForm(draft: OfferDraft, now = Date.now()): OfferTerms | undefined {
  const { amount, currency, unit, quantity, scope, pricing, startAt, endAt, validUntil } = draft;
  const amountMinor = amount === null ? -1 : Math.round(amount * 100);
  const isSaid = [scope, pricing].every(text => text.trim() !== '' && !isTooLong(text, longestTerms));
  const wrong = findWrongDates(draft, now);
  if (!isSaid || !startAt || !endAt || !validUntil || wrong.endAt || wrong.validUntil) return undefined;
  if (!Number.isSafeInteger(amountMinor) || amountMinor < 0 || !quantity) return undefined;
  return {
    price: { amountMinor, currency },
    scope,
    unit,
    quantity,
    pricingDescription: pricing,
    servicePeriod: { startAt: startAt.toISOString(), endAt: endAt.toISOString() },
    validUntil: validUntil.toISOString(),
  };
}
