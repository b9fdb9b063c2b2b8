/*
 * Edits the list of variants together with the offers they are sold by. The row of each variant
 * changes its offer through changeVariantOffer, which may touch offers and variants at once, while
 * the opened item edits the variant's own fields. Everything leaves through the same onChange as a
 * partial change of the details, so nothing is stored here.
 */
import { useSteady } from '#core/state/useSteady.ts';
import { EditorChoiceGroup } from '../fields/EditorChoiceGroup.tsx';
import { NamedField } from '../fields/EditorSelectField.tsx';
import { EditorTextField } from '../fields/EditorTextField.tsx';
import { ItemList } from '../ItemList.tsx';
import { productText } from '../productText.ts';
import type { DetailedOffer, DetailedVariant } from '../structuredProductDetails.ts';
import { DetailPart } from './DetailPart.tsx';
import type { PartProps } from './partProps.ts';
import { VariantOffer } from './VariantOffer.tsx';
import { changeVariantOffer, offerOf } from './variantOffers.ts';

/** Which combinations can really be had, each with what it costs and where. */
export function VariantsPart({
  details,
  choices,
  onChange,
  faultIn,
}: PartProps<'options' | 'variants' | 'offers' | 'defaultVariantId'>) {
  const { t } = productText.useTexts();
  const { variants, options, offers, defaultVariantId } = details;
  // VariantOffer is memoized and wants the same function each time; an inline arrow in the row
  // would draw every row again at each letter. An id that no variant has leads to an empty change.
  const sell = useSteady((variantId: string, changes: Partial<DetailedOffer>) =>
    onChange(changeVariantOffer(details, variantId, changes)),
  );
  // Starts without an offer, so the row shows what holds for the whole product. The first change
  // of price, availability or link then begins an offer of its own and sets offerId.
  const make = (): DetailedVariant => ({
    id: crypto.randomUUID(),
    title: '',
    optionValueIds: [],
    mediaIds: [],
    offerId: null,
  });
  // Only offers that name this variant can be chosen. They are numbered after the filter, so each
  // variant counts from 1: its second offer for "DE" is labelled with number 2 and "DE", and
  // without a country the number stands alone.
  const listOffers = (id: string) =>
    offers
      .filter(({ variantId }) => variantId === id)
      .map(({ id: value, countryCode }, index) => ({
        value,
        label: [t('offer.numbered', { number: index + 1 }), countryCode].filter(Boolean).join(' · '),
      }));
  // The currency handed to each row is found just as makeOffer finds it: that of the first offer,
  // or else USD. So a row without any offer shows the currency that its first offer will get.
  return (
    <DetailPart title={t('variant.title')} count={variants.length} help={t('variant.help')}>
      {variants.length > 0 && (
        <NamedField
          label={t('variant.first')}
          none={t('choice.product')}
          options={choices.variants}
          value={defaultVariantId}
          onChange={defaultVariantId => onChange({ defaultVariantId })}
        />
      )}
      <ItemList
        items={variants}
        onChange={variants => onChange({ variants })}
        titleOf={({ title }) => title || t('variant.new')}
        add={{ label: t('variant.add'), make }}
        faulty={faultIn('variants')}
        row={variant => (
          <VariantOffer
            variantId={variant.id}
            offer={offerOf(offers, variant)}
            currency={offers[0]?.currency ?? 'USD'}
            onChange={sell}
          />
        )}
      >
        {({ id, title, optionValueIds, mediaIds, offerId }, change) => (
          <>
            <div className="business-fields">
              <EditorTextField
                required
                label={t('variant.name')}
                value={title}
                longest={240}
                onChange={title => change({ title })}
              />
              {options.map(({ id, name, values }) => {
                // A variant keeps the values of all options in one flat list, so the ids of this
                // option tell which of them belongs here.
                const ids = values.map(({ id }) => id);
                // What was chosen for the other options has to survive. With [small, red],
                // choosing "large" for the size gives [red, large], and choosing none leaves
                // [red]. The order may change, as fillVariants compares ids without regard to it.
                const others = optionValueIds.filter(one => !ids.includes(one));
                return (
                  <NamedField
                    key={id}
                    label={name || t('option.new')}
                    none={t('choice.none')}
                    options={values.map(({ id, label }) => ({ value: id, label }))}
                    value={optionValueIds.find(one => ids.includes(one)) ?? null}
                    onChange={next => change({ optionValueIds: next ? [...others, next] : others })}
                  />
                );
              })}
              <NamedField
                label={t('variant.offer')}
                none={t('choice.none')}
                options={listOffers(id)}
                value={offerId}
                onChange={offerId => change({ offerId })}
              />
            </div>
            <EditorChoiceGroup
              label={t('variant.media')}
              empty={t('media.none')}
              options={choices.media}
              value={mediaIds}
              onChange={mediaIds => change({ mediaIds })}
            />
          </>
        )}
      </ItemList>
    </DetailPart>
  );
}
