import type { ComponentProps } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { CataloguePicture } from '../../catalogue/CataloguePicture.tsx';
import type { CatalogueItem } from '../../catalogue/catalogueService.ts';
import { formatOfferPrice } from '../../product/describeOffer.ts';
import type { PlacedProduct } from '../presentationContent.ts';
import { placeOf } from '../ScenePreview.tsx';

interface PointedProductProps extends Pick<ComponentProps<'button'>, 'onBlur' | 'onKeyDown'> {
  place: PlacedProduct;
  product: CatalogueItem;
  onOpen: ((product: CatalogueItem) => void) | undefined;
}

/** What somebody points at in a setup, above its point. */
export function PointedProduct({ place, product, onOpen, ...keys }: PointedProductProps) {
  const { t, locale } = useTranslation('business');
  const { name, image, offer } = product;
  const { left, top } = placeOf(place);
  const content = (
    <>
      <span>
        <CataloguePicture image={image} />
      </span>
      <b>{name}</b>
      {offer && <small>{formatOfferPrice(offer, locale)}</small>}
    </>
  );
  const style = { '--x': left, '--y': top };
  return onOpen ? (
    <button
      type="button"
      className="business-setup-card"
      style={style}
      aria-label={t('setup.openAria', { name })}
      onClick={() => onOpen(product)}
      {...keys}
    >
      {content}
    </button>
  ) : (
    <div className="business-setup-card" style={style}>
      {content}
    </div>
  );
}
