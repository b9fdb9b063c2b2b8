import { use } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { CataloguePicture } from '../../catalogue/CataloguePicture.tsx';
import type { CatalogueItem } from '../../catalogue/catalogueService.ts';
import { formatOfferPrice } from '../../product/describeOffer.ts';
import type { Slide } from '../presentationContent.ts';
import type { ProductWays } from './productWays.ts';

interface SpotlightSlideProps extends ProductWays {
  slide: Slide;
  product: CatalogueItem;
  /** Its place among the others. */
  label: string;
  isChosen: boolean;
}

/** All of them lie on each other, so that nothing below moves when another one comes. */
export function SpotlightSlide({ slide, product, label, isChosen, onOpen, onQuickView }: SpotlightSlideProps) {
  const { t, locale } = useTranslation('business');
  const { t: tProducts } = useTranslation('products');
  const { headline, description, chips } = slide;
  const { name, category, image, offer } = product;
  const price = offer && formatOfferPrice(offer, locale);
  const inspect = onQuickView ?? onOpen;
  return (
    <article aria-label={label} inert={!isChosen} data-chosen={isChosen}>
      {inspect ? (
        <button type="button" aria-label={t('spotlight.inspectAria', { name })} onClick={() => inspect(product)}>
          <CataloguePicture image={image} />
        </button>
      ) : (
        <span>
          <CataloguePicture image={image} />
        </span>
      )}
      <div>
        {category && <small>{category.label}</small>}
        <h4 aria-level={4 - use(HeadingLift)}>{name}</h4>
        {headline && <b>{headline}</b>}
        {description && <p>{description}</p>}
        {chips.length > 0 && (
          <p>
            {chips.map(word => (
              <Tag key={word} size="m">
                {word}
              </Tag>
            ))}
          </p>
        )}
        {price && <strong>{price}</strong>}
        {onOpen && (
          <div>
            <Button kind="soft" onClick={() => onOpen(product)}>
              {t('spotlight.view')}
            </Button>
            {onQuickView && (
              <Button
                kind="quiet"
                icon="eye"
                aria-label={tProducts('quickView.aria', { name })}
                onClick={() => onQuickView(product)}
              >
                {tProducts('quickView.verb')}
              </Button>
            )}
          </div>
        )}
      </div>
    </article>
  );
}
