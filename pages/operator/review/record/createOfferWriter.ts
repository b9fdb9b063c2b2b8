import type { ProductTranslator } from '#business/products/productText.ts';
import { shippingStates, taxStates } from '#business/products/structuredProductDetails.ts';
import type { UiLanguageCode } from '#contract/languages.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { isMessageKey } from '#i18n/locales/messages.ts';
import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { writeKey } from '../../core/writeKey.ts';
import type { SubmittedContent } from '../reviewRecords.ts';
import { joinFacts } from './joinFacts.ts';

type Offer = SubmittedContent['offers'][number];

/** Writes what a business asks for a product, and when it said so. */
export function createOfferWriter(t: ProductTranslator, locale: UiLanguageCode) {
  const tReview = createTranslator('productReview', locale);

  function writePrice(offer: Offer): string {
    const { priceDisplayMode: mode, amountMinor, maximumAmountMinor, currency } = offer;
    if (mode === 'not_displayed') return tReview('price.hidden');
    if (mode === 'contact_for_price') return tReview('price.contact');
    if (mode === 'free') return createTranslator('products', locale)('price.free');
    const money = createMoneyFormat(currency, locale);
    const write = (amount: number | null) => (amount === null ? tReview('standing.none') : money.write(amount));
    if (mode === 'starting_from') return tReview('price.from', { price: write(amountMinor) });
    return mode === 'price_range' ? `${write(amountMinor)} – ${write(maximumAmountMinor)}` : write(amountMinor);
  }

  function writeStock({ availability, availabilityText }: Offer): string {
    const key = `stock.${availability}`;
    return joinFacts(
      // "Not provided" behind a price would seem to say that of the price.
      isMessageKey('productReview', key) && tReview(key),
      availabilityText && joinLabel(tReview('offer.note'), availabilityText, locale),
    );
  }

  const writeCharge = (charge: 'included' | 'excluded' | 'calculated_by_seller') =>
    charge === 'excluded' ? tReview('offer.excluded') : t(`charge.${charge}`);

  function writeOffer(offer: Offer): string {
    const tax = taxStates.find(one => one === offer.taxStatus) ?? 'unknown';
    const shipping = shippingStates.find(one => one === offer.shippingStatus) ?? 'unknown';
    return joinFacts(
      writePrice(offer),
      offer.priceBasis &&
        joinLabel(
          tReview('offer.basis'),
          `${writeNumber(offer.priceBasis.quantity, locale, 6)} ${offer.priceBasis.unit}`,
          locale,
        ),
      writeStock(offer),
      tax !== 'unknown' && joinLabel(t('offer.tax'), writeCharge(tax), locale),
      shipping !== 'unknown' && joinLabel(tReview('offer.shipping'), writeCharge(shipping), locale),
      offer.compareAt &&
        tReview('offer.compareAt', {
          price: createMoneyFormat(offer.currency, locale).write(offer.compareAt.amountMinor),
        }),
      !!offer.compareAt?.sourceRevision && String(offer.compareAt.sourceRevision),
      offer.source?.status === 'verified' && tReview('offer.verified'),
      offer.source?.status === 'seller_asserted' && tReview('offer.asserted'),
    );
  }

  function writeTimes({ source }: Offer) {
    const { kind, sourceRevision, sellerUpdatedAt, systemCheckedAt } = source ?? {};
    const write = (time: string) => dateTimeService.formatCompactDateTime(time);
    const times = joinFacts(
      kind && tReview('offer.kind', { kind: kind === 'seller_manual' ? tReview('source.entry') : writeKey(kind) }),
      !!sourceRevision && tReview('offer.revision', { revision: String(sourceRevision) }),
      sellerUpdatedAt && tReview('offer.updated', { time: write(sellerUpdatedAt) }),
      systemCheckedAt && tReview('offer.checked', { time: write(systemCheckedAt) }),
    );
    return times ? { times } : {};
  }

  return { writeOffer, writeTimes };
}
