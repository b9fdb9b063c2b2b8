import { type ReactNode, use } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { explainPrice } from '../product/describeOffer.ts';
import { CataloguePicture } from './CataloguePicture.tsx';
import type { CatalogueItem } from './catalogueService.ts';
import './CatalogProductCard.css';

/** Without an offer nobody knows what it costs. With none, its business doesn't say. */
type ShownItem = Pick<CatalogueItem, 'name' | 'shortDescription' | 'category' | 'image'> &
  Partial<Pick<CatalogueItem, 'offer'>>;

interface ProductCardProps {
  item: ShownItem;
  onOpen(): void;
  /** A button in its corner. */
  action?: ReactNode;
}

/** A product among others: its picture, its name and what it costs. */
export function CatalogProductCard({ item, onOpen, action }: ProductCardProps) {
  const { t, locale } = useTranslation('products');
  const { t: tBusiness } = useTranslation('business');
  const { name, shortDescription, category, image, offer } = item;
  const gone = (['out_of_stock', 'discontinued'] as const).find(word => word === offer?.availability);
  return (
    <li className="business-product-card ui-voiced">
      <span>
        <CataloguePicture image={image} />
        {gone && <em>{t(`availability.${gone}`)}</em>}
      </span>
      <div>
        {category && <small>{category.label}</small>}
        <h4 aria-level={4 - use(HeadingLift)}>
          <button type="button" aria-label={tBusiness('setup.openAria', { name })} onClick={onOpen}>
            {name}
          </button>
        </h4>
        {shortDescription && <p>{shortDescription}</p>}
      </div>
      {offer !== undefined && offer?.priceDisplayMode !== 'not_displayed' && (
        <strong>{explainPrice(offer, locale)}</strong>
      )}
      {action && <aside>{action}</aside>}
    </li>
  );
}
