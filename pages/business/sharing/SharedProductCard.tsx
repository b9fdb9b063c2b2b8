import { useState } from 'react';
import { joinLabel } from '#i18n/translation/joinLabel.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { formatOfferPrice } from '../product/describeOffer.ts';
import { pictureAddress } from '../product/pictureAddress.ts';
import type { PublishedProduct } from '../product/publishedProduct.ts';
import { resolveProductConfiguration } from '../product/resolveProductConfiguration.ts';
import { summarizePrice } from '../product/summarizePrice.ts';
import './SharedProductCard.css';

interface SharedProductCardProps {
  product: PublishedProduct;
  variantId: string | null;
  countryCode: string | null;
  /** Answers whether it could. Without it the card only shows what others will see. */
  onOpen?: () => Promise<boolean>;
}

/** A product inside a message: its picture, its name and what it costs now. */
export function SharedProductCard({ product, variantId, countryCode, onOpen }: SharedProductCardProps) {
  const { t, locale } = useTranslation('sharing');
  const [failedId, setFailed] = useState<string>();
  const [opening, setOpening] = useState<'running' | 'failed'>();
  const { name, businessDisplayName } = product.identity;
  const { media, offer, variant } = resolveProductConfiguration(
    product,
    variantId ?? product.defaultVariantId,
    countryCode,
  ) ?? { media: [], offer: null };
  const [picture] = media;
  // Where nobody means one variant, none is named, and the price says from where they begin.
  const price = offer && formatOfferPrice(variantId ? offer : summarizePrice(offer, product), locale);
  const Face = onOpen ? 'button' : 'div';
  async function open() {
    if (!onOpen || opening === 'running') return;
    setOpening('running');
    setOpening((await onOpen()) ? undefined : 'failed');
  }
  return (
    <article className="business-shared-product" aria-label={joinLabel(t('card.label'), name, locale)}>
      <Face {...(onOpen && { type: 'button', 'aria-label': t('card.open', { name }), onClick: () => void open() })}>
        {picture && picture.id !== failedId ? (
          <PageImage
            src={pictureAddress(picture.delivery)}
            alt=""
            loading="lazy"
            onError={() => setFailed(picture.id)}
          />
        ) : (
          <Icon name="package" size={32} title={t('card.noImage')} />
        )}
        <span>
          <small>{businessDisplayName}</small>
          <strong>{name}</strong>
          <small>{[price, variantId && variant?.title].filter(Boolean).join(' · ')}</small>
          {onOpen && <b>{t(opening === 'running' ? 'card.opening' : 'card.view')}</b>}
        </span>
      </Face>
      {opening === 'failed' && <p role="alert">{t('card.notOpened')}</p>}
    </article>
  );
}
