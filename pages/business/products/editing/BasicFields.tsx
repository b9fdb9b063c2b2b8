/*
 * Edits the core of a product: name, texts, type, address, price and links. Each field sends just
 * what it changes through onChange, and the values come back in through core. The address is the
 * one with a state of its own, since it may follow the name or be written by hand. Once there are
 * offers, price, availability and the links to buy give way to a button that leads to those
 * offers.
 */
import { memo, useState } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { EditorSelectField } from '../fields/EditorSelectField.tsx';
import { EditorTextField } from '../fields/EditorTextField.tsx';
import { LinkField } from '../fields/LinkField.tsx';
import { PriceFields } from '../fields/PriceFields.tsx';
import { slugFromName } from '../fields/slugFromName.ts';
import { availabilities, isCoreValue, isProductLink, type ProductCore, priceOf, productTypes } from '../productCore.ts';
import { productText } from '../productText.ts';

interface BasicFieldsProps {
  core: ProductCore;
  /**
   * Takes a partial change, which the caller has to merge into the core.
   */
  onChange(changes: Partial<ProductCore>): void;
  /** It isn't kept yet: until somebody writes an address, that follows the name. */
  isNew: boolean;
  /** Its offers tell the price and lead to the seller. */
  hasOffers: boolean;
  /**
   * Called by the button that stands in place of the price once there are offers.
   */
  onOffers(): void;
}

/** What people read of a product first. */
export const BasicFields = memo(function BasicFields({ core, onChange, isNew, hasOffers, onOffers }: BasicFieldsProps) {
  const { t } = productText.useTexts();
  // Tells whether the address was set in its own field. It lives as long as the component does,
  // and matters only for a new product.
  const [isSlugOwn, setSlugOwn] = useState(false);
  const { name, slug, availability, purchaseUrl, productUrl, supportUrl } = core;
  // What the present name would give. The button to generate an address appears only while this
  // differs from the one in use.
  const suggested = name.trim() ? slugFromName(name) : '';

  function rename(name: string) {
    // The address of a product that is already kept never changes along with its name.
    const follows = isNew && !isSlugOwn;
    // The slug comes from the new name, as core still holds the old one. Both go in one change,
    // and where the address doesn't follow, the key is left out so that the slug stays as it is. A
    // name of mere spaces gives an empty address.
    onChange({ name, ...(follows && { slug: name.trim() ? slugFromName(name) : '' }) });
  }
  function move(next: string) {
    // Emptying the field lets the address of a new product follow the name again, from the next
    // time the name changes.
    setSlugOwn(next !== '');
    // Typing "Blue Bowl" gives "blue-bowl". Other characters that don't belong in an address stay,
    // and the field then shows a fault.
    onChange({ slug: next.toLowerCase().replaceAll(' ', '-') });
  }
  // The list is extended by "pre_order" only where the product already has that value, so the
  // field can show it; after another choice it is no longer offered.
  const stock = availabilities.map(value => ({ value, label: t(`availability.${value}`) }));
  // PriceFields speaks of amounts as offers do, so its names are translated to those of the core
  // on the way out. An empty address shows no fault about its form.
  return (
    <>
      <EditorTextField required autoFocus={isNew} label={t('core.name')} value={name} longest={240} onChange={rename} />
      <EditorTextField
        lines
        label={t('core.short')}
        value={core.shortDescription}
        longest={500}
        onChange={shortDescription => onChange({ shortDescription })}
      />
      <EditorTextField
        lines
        label={t('core.description')}
        value={core.description}
        longest={20_000}
        onChange={description => onChange({ description })}
      />
      <div className="business-fields">
        <EditorSelectField
          label={t('core.type')}
          options={productTypes.map(value => ({ value, label: t(`type.${value}`) }))}
          value={core.productType}
          onChange={productType => onChange({ productType })}
        />
        {!hasOffers && (
          <EditorSelectField
            label={t('availability.title')}
            options={
              availability === 'pre_order'
                ? [...stock, { value: availability, label: t('availability.pre_order') }]
                : stock
            }
            value={availability}
            onChange={availability => onChange({ availability })}
          />
        )}
      </div>
      {hasOffers ? (
        <p className="business-product-hint">
          {t('core.offered')}{' '}
          <button type="button" onClick={onOffers}>
            {t('offer.title')}
          </button>
        </p>
      ) : (
        <PriceFields
          price={priceOf(core)}
          onChange={({ amountMinor, maximumAmountMinor, priceDisplayMode, currency }) =>
            onChange({
              priceDisplayMode,
              currency,
              priceAmountMinor: amountMinor,
              maximumPriceAmountMinor: maximumAmountMinor,
            })
          }
        />
      )}
      <EditorTextField
        required
        label={t('core.slug')}
        value={slug}
        longest={120}
        onChange={move}
        error={slug && !isCoreValue('slug', slug) ? t('fault.slug') : undefined}
        end={
          suggested !== slug && (
            <IconButton size="s" icon="refresh" label={t('core.generate')} onClick={() => move(suggested)} />
          )
        }
      />
      <div className="business-fields">
        {!hasOffers && (
          <>
            <LinkField
              label={t('core.purchase')}
              value={purchaseUrl}
              onChange={purchaseUrl => onChange({ purchaseUrl })}
            />
            <LinkField label={t('core.page')} value={productUrl} onChange={productUrl => onChange({ productUrl })} />
          </>
        )}
        <LinkField label={t('core.support')} value={supportUrl} onChange={supportUrl => onChange({ supportUrl })} />
      </div>
      {/* A link that isn't one says it itself. */}
      {[purchaseUrl, productUrl, supportUrl].every(link => !link || isProductLink(link)) && (
        <p className="business-product-hint">{t('fault.link')}</p>
      )}
    </>
  );
});
