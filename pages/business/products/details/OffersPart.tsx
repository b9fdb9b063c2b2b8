import { CountryField } from '../fields/CountryField.tsx';
import { EditorSelectField, NamedField } from '../fields/EditorSelectField.tsx';
import { EditorTextField } from '../fields/EditorTextField.tsx';
import { LinkField } from '../fields/LinkField.tsx';
import { MeasureField } from '../fields/MeasureField.tsx';
import { PriceFields } from '../fields/PriceFields.tsx';
import { ItemList } from '../ItemList.tsx';
import { availabilities } from '../productCore.ts';
import { productText } from '../productText.ts';
import { shippingStates, taxStates } from '../structuredProductDetails.ts';
import { DetailPart } from './DetailPart.tsx';
import type { PartProps } from './partProps.ts';
import { SourceField } from './SourceField.tsx';
import { makeOffer } from './variantOffers.ts';

/** What it costs, for whom, and where it can be bought. */
export function OffersPart({ details: { offers }, choices, onChange, faultIn }: PartProps<'offers'>) {
  const { t } = productText.useTexts();
  return (
    // Variants show their own offers where most people look for them.
    <DetailPart
      title={t('offer.title')}
      count={offers.length}
      isOpen={!choices.variants.length || faultIn('offers') !== undefined}
    >
      <ItemList
        items={offers}
        onChange={offers => onChange({ offers })}
        titleOf={({ variantId, countryCode }, index) => {
          const variant = choices.variants.find(({ value }) => value === variantId)?.label;
          return [t('offer.numbered', { number: index + 1 }), variant, countryCode].filter(Boolean).join(' · ');
        }}
        add={{ label: t('offer.add'), make: () => makeOffer(offers) }}
        faulty={faultIn('offers')}
      >
        {(offer, change) => {
          const { priceBasis } = offer;
          return (
            <>
              <PriceFields price={offer} label={t('offer.price')} onChange={change} />
              <div className="business-fields">
                <EditorSelectField
                  label={t('availability.title')}
                  options={availabilities.map(value => ({ value, label: t(`availability.${value}`) }))}
                  value={offer.availability}
                  onChange={availability => change({ availability })}
                />
                <EditorTextField
                  label={t('offer.stockNote')}
                  value={offer.availabilityText}
                  longest={500}
                  onChange={next => change({ availabilityText: next || null })}
                />
                <LinkField
                  label={t('offer.link')}
                  value={offer.destinationUrl}
                  onChange={destinationUrl => change({ destinationUrl })}
                />
                {choices.variants.length > 0 && (
                  <NamedField
                    label={t('choice.variant')}
                    none={t('choice.product')}
                    options={choices.variants}
                    value={offer.variantId}
                    onChange={variantId => change({ variantId })}
                  />
                )}
                <CountryField value={offer.countryCode} onChange={countryCode => change({ countryCode })} />
                <MeasureField
                  label={t('offer.quantity')}
                  value={priceBasis?.quantity ?? null}
                  onChange={quantity =>
                    change({ priceBasis: quantity === null ? null : { quantity, unit: priceBasis?.unit ?? '' } })
                  }
                />
                {priceBasis && (
                  <EditorTextField
                    label={t('offer.unit')}
                    value={priceBasis.unit}
                    longest={240}
                    onChange={unit => change({ priceBasis: { ...priceBasis, unit } })}
                  />
                )}
                <EditorSelectField
                  label={t('offer.tax')}
                  options={taxStates.map(value => ({ value, label: t(`charge.${value}`) }))}
                  value={offer.taxStatus}
                  onChange={taxStatus => change({ taxStatus })}
                />
                <EditorSelectField
                  label={t('offer.shipping')}
                  options={shippingStates.map(value => ({ value, label: t(`charge.${value}`) }))}
                  value={offer.shippingStatus}
                  onChange={shippingStatus => change({ shippingStatus })}
                />
                <SourceField
                  label={t('source.seller')}
                  choices={choices}
                  value={offer.observationId}
                  onChange={observationId => change({ observationId })}
                />
              </div>
            </>
          );
        }}
      </ItemList>
    </DetailPart>
  );
}
