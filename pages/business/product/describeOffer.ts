import type { UiLanguageCode } from '#contract/languages.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { isMessageKey } from '#i18n/locales/messages.ts';
import { createMoneyFormat } from '#i18n/translation/createMoneyFormat.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { ProductOffer } from './publishedProduct.ts';

type Price = Pick<ProductOffer, 'priceDisplayMode' | 'amountMinor' | 'maximumAmountMinor' | 'currency'>;

/** What something costs, in words. Undefined where the business doesn't tell, or not all that belongs to it. */
export function formatOfferPrice(price: Price, locale: UiLanguageCode): string | undefined {
  const t = createTranslator('products', locale);
  const { priceDisplayMode, amountMinor: least, maximumAmountMinor: most, currency } = price;
  if (priceDisplayMode === 'free') return t('price.free');
  if (priceDisplayMode === 'contact_for_price') return t('price.contact');
  if (priceDisplayMode === 'not_displayed' || least === null) return undefined;

  const { write, writeRange } = createMoneyFormat(currency, locale);
  if (priceDisplayMode === 'starting_from') return t('price.from', { price: write(least) });
  if (priceDisplayMode === 'fixed_price') return write(least);
  return most === null ? undefined : writeRange(least, most);
}

/** The same, and in its place why there is no price. */
export const explainPrice = (price: Price | null, locale: UiLanguageCode): string =>
  (price && formatOfferPrice(price, locale)) ??
  createTranslator('products', locale)(price?.priceDisplayMode === 'not_displayed' ? 'price.hidden' : 'price.missing');

/** Whether it is there, and what the business adds to that. */
export function writeStock(
  { availability, availabilityText }: Pick<ProductOffer, 'availability' | 'availabilityText'>,
  locale: UiLanguageCode,
): string {
  const key = `availability.${availability}`;
  const word = isMessageKey('products', key) ? createTranslator('products', locale)(key) : '';
  return [word, availabilityText].filter(Boolean).join(' · ');
}

/** Who said what it costs, and when. */
export function writeSource({ source }: Pick<ProductOffer, 'source'>, locale: UiLanguageCode): string {
  const { kind, observedAt } = source;
  const known = !observedAt ? 'unknown' : kind === 'official_page' ? 'page' : 'feed';
  const text = createTranslator('products', locale)(`source.${kind === 'seller_manual' ? 'seller' : known}`);
  return observedAt ? `${text} · ${dateTimeService.formatCompactDateTime(observedAt)}` : text;
}
