import { use } from 'react';
import { Icon } from '#ui/icons/Icon.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { useFresh } from '../../contract/useFresh.ts';
import { formatOfferPrice } from '../../product/describeOffer.ts';
import { summarizePrice } from '../../product/summarizePrice.ts';
import { type Price, priceOf } from '../productCore.ts';
import { productMediaService } from '../productMediaService.ts';
import { isShownToAll, type ProductOwnerWorkspace, productCardState } from '../productOwnerWorkspace.ts';
import type { ShelfItem } from './readShelf.ts';
import '../../catalogue/CatalogProductCard.css';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { productText } from '../productText.ts';

/** Those who see the public price don't see a newer one of the draft. */
function findPrice(product: ProductOwnerWorkspace): Price | undefined {
  const { draft, latestRevision, structured } = product;
  const isPublic = productCardState(product) === 'published';
  if (isPublic && !(isShownToAll(product) && latestRevision?.draftVersion === draft.version)) return undefined;
  if (!structured.payload) return priceOf(draft.fields);
  const { offers, defaultVariantId } = structured.payload;
  const offer = offers.find(({ variantId }) => variantId === defaultVariantId) ?? offers[0];
  return offer && summarizePrice(offer, structured.payload);
}

/** Its address stays the same for as long as the card is there, so that the picture does too. */
function usePicture(product: ProductOwnerWorkspace | undefined): string | undefined {
  const media = product?.structured.payload?.mediaAssignments ?? [];
  const mediaId = (media.find(({ isPrimary }) => isPrimary) ?? media[0])?.mediaId;
  const found = useFresh(mediaId, () => productMediaService.findAddresses(product!, [mediaId!]), { isKept: true });
  return found.state === 'there' && mediaId ? found.data.data.get(mediaId) : undefined;
}

/** A product as its business sees it among the others. */
export function OwnProductCard({ item, onOpen }: { item: ShelfItem; onOpen(): void }) {
  const { t, locale } = productText.useTexts();
  const { product, label } = item;
  const picture = usePicture(product);
  const standing = product && productCardState(product);
  const shown = product && findPrice(product);
  const price = shown && formatOfferPrice(shown, locale);
  const reason = standing === 'changes' || standing === 'rejected' ? product?.latestRevision?.publicReason : null;
  return (
    <li className="business-product-card">
      <span>
        {picture ? <PageImage src={picture} alt="" loading="lazy" /> : <Icon name="package" size={32} />}
        {standing && <em>{t(`standing.${standing}`)}</em>}
      </span>
      <div>
        <h4 aria-level={4 - use(HeadingLift)}>
          <button type="button" onClick={onOpen}>
            {product?.draft.fields.name || label}
          </button>
        </h4>
        {(reason || product?.draft.fields.shortDescription) && (
          <p>{reason || product?.draft.fields.shortDescription}</p>
        )}
      </div>
      {price && <strong>{price}</strong>}
    </li>
  );
}
