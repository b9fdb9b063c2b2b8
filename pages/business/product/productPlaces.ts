import type { Piece } from '#shell/kernel/SlotPlace.tsx';
import { slot } from '#shell/kernel/slot.ts';
import type { PublishedProduct } from './publishedProduct.ts';
import type { ProductConfiguration } from './resolveProductConfiguration.ts';
import type { LatestProduct } from './useProduct.ts';

export interface ProductPieceProps {
  readonly product: PublishedProduct;
  /** For dialogs, which outlive what they were opened with. */
  readonly latest: LatestProduct;
  /** The variant that is shown, with what it costs where. */
  readonly configuration: ProductConfiguration;
  /** Of the offers, when somebody has chosen one. */
  readonly countryCode: string | null;
  /** Shows the product anew: it isn't any more what the business offers. */
  onOutdated(): void;
}

/** What one does with a product besides buying it, in a row below its offer. */
export const productActions = slot<Piece<ProductPieceProps>>('productActions');

/** What there is to know of its business, below the offer. */
export const productSeller = slot<Piece<ProductPieceProps>>('productSeller');

/** What people say about a product and do with it, below what its business says. */
export const productParts = slot<Piece<ProductPieceProps>>('productParts');
