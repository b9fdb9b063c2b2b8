/*
 * Edits the amount, availability and link of one variant's offer, and sends each edit upwards as a
 * partial change under the variant's id. The offer itself lives with the caller; all that is kept
 * here is the kind of price that was last emptied.
 */
import { memo, useRef } from 'react';
import { formatMinorUnits, parseMinorUnits } from '#i18n/translation/minorUnits.ts';
import { EditorSelectField } from '../fields/EditorSelectField.tsx';
import { LinkField } from '../fields/LinkField.tsx';
import { NumberField } from '../fields/NumberField.tsx';
import { availabilities, isAmountShown } from '../productCore.ts';
import { productText } from '../productText.ts';
import type { DetailedOffer } from '../structuredProductDetails.ts';

interface VariantOfferProps {
  variantId: string;
  /**
   * May be the offer of the whole product, where the caller falls back to that one.
   */
  offer: DetailedOffer | undefined;
  /** Where there is no offer yet. */
  currency: string;
  /** Always the same function: there may be hundreds of these. */
  onChange(variantId: string, changes: Partial<DetailedOffer>): void;
}

/** What most shops say of a variant: what it costs, whether it is there, and where it can be bought. */
export const VariantOffer = memo(function VariantOffer({ variantId, offer, onChange, ...rest }: VariantOfferProps) {
  const { t, locale } = productText.useTexts();
  // Without an offer the mode counts as "not_displayed", and the currency comes from the caller.
  const { priceDisplayMode: mode = 'not_displayed', currency = rest.currency } = offer ?? {};
  const isShown = isAmountShown(mode);

  /** Most people empty the field to write another price of the same kind. */
  const emptied = useRef<Partial<DetailedOffer>>(undefined);
  function price(amountMinor: number | null) {
    if (amountMinor === null) {
      // Remembers the kind and the upper limit, but not the amount. Emptying while no amount is
      // shown forgets them again.
      emptied.current = isShown ? { priceDisplayMode: mode, maximumAmountMinor: offer!.maximumAmountMinor } : undefined;
      onChange(variantId, { priceDisplayMode: 'not_displayed', amountMinor, maximumAmountMinor: null });
    } else {
      // The remembered kind counts only while the mode is still "not_displayed"; if another mode
      // was set meanwhile, a new amount becomes a fixed price.
      const kind = (mode === 'not_displayed' && emptied.current) || { priceDisplayMode: 'fixed_price' };
      // While an amount is shown, the amount goes alone, so a range keeps its mode and maximum.
      onChange(variantId, { ...(!isShown && kind), amountMinor });
    }
  }
  return (
    <div className="business-variant-offer" data-prices>
      <NumberField
        label={t('price.amount')}
        value={isShown && offer ? offer.amountMinor : null}
        onChange={price}
        read={text => (text.trim() ? parseMinorUnits(text, currency, locale) : null)}
        write={amount => formatMinorUnits(amount, currency, locale)}
        fault={t('fault.amount', { currency })}
        placeholder={isShown ? undefined : t(`price.${mode}`)}
        end={currency}
      />
      <EditorSelectField
        label={t('availability.title')}
        options={availabilities.map(value => ({ value, label: t(`availability.${value}`) }))}
        value={offer?.availability ?? 'unknown'}
        onChange={availability => onChange(variantId, { availability })}
      />
      <LinkField
        label={t('variant.link')}
        value={offer?.destinationUrl ?? null}
        onChange={destinationUrl => onChange(variantId, { destinationUrl })}
      />
    </div>
  );
});
