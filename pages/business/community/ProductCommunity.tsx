import type { ProductPieceProps } from '../product/productPlaces.ts';
import { BusinessCommunity } from './BusinessCommunity.tsx';

/** For whoever comes to a product without having seen the page of its business. */
export const ProductCommunity = ({ product }: ProductPieceProps) => (
  <BusinessCommunity organizationId={product.identity.organizationId} />
);
