import { type ReactNode, useId } from 'react';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Select } from '#ui/fields/Select.tsx';
import { explainPrice, formatOfferPrice, writeSource, writeStock } from '../describeOffer.ts';
import type { PublishedProduct } from '../publishedProduct.ts';
import type { ProductConfiguration } from '../resolveProductConfiguration.ts';
import { SellerButton } from '../seller/SellerButton.tsx';
import type { VariantSelection } from '../variantSelection.ts';
import './ProductPurchaseSummary.css';

interface OfferPanelProps {
  product: PublishedProduct;
  selection: VariantSelection;
  configuration: ProductConfiguration;
  countryCode: string | null;
  onCountry(countryCode: string): void;
  onOutdated(): void;
  /** What can be chosen, above the price and the stock that hang on it. */
  children: ReactNode;
}

/** What it costs, whether it is there, and the way to whoever sells it. */
export function ProductPurchaseSummary({
  product,
  selection,
  configuration,
  countryCode,
  onCountry,
  onOutdated,
  children,
}: OfferPanelProps) {
  const { t, locale } = useTranslation('products');
  const stockId = useId();
  const { offer, offerState, variant } = configuration;
  const countries = [...new Set([countryCode, ...product.offers.map(one => one.countryCode)])].filter(
    one => one !== null,
  );
  const nameOf = new Intl.DisplayNames(getUiLanguageTag(locale), { type: 'region' });
  const isChosen = selection.state === 'ready';

  function describe(): string {
    if (selection.state === 'unavailable') return t('choice.another');
    if (!isChosen) return t('choice.everyOption');
    if (offer) return writeStock(offer, locale);
    return t(offerState === 'country_required' ? 'choice.countryFirst' : 'offer.missing');
  }
  return (
    <>
      {children}
      {product.offers.some(one => one.countryCode) && (
        <Select
          aria-label={t('choice.country')}
          placeholder={t('choice.country')}
          value={countryCode}
          onChange={onCountry}
          options={countries.map(value => ({ value, label: nameOf.of(value) ?? value }))}
        />
      )}
      {/* Below what is chosen, so that no choice moves under the pointer. */}
      {isChosen && (
        <p className="business-offer-price">
          <strong>{explainPrice(offer, locale)}</strong>
          {offer && formatOfferPrice(offer, locale) && <small>{writeSource(offer, locale)}</small>}
        </p>
      )}
      <p id={stockId} className="business-offer-stock" role="status" data-state={isChosen && offer?.availability}>
        {describe()}
      </p>
      <SellerButton
        product={product}
        variant={variant}
        offer={isChosen ? offer : null}
        describedBy={stockId}
        onOutdated={onOutdated}
      />
    </>
  );
}
