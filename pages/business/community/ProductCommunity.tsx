import type { ProductPieceProps } from '../product/productPlaces.ts';
import { BusinessCommunityPanel } from './BusinessCommunityPanel.tsx';

/** For whoever comes to a product without having seen the page of its business. */
export const ProductCommunity = ({ product }: ProductPieceProps) => (
  <BusinessCommunityPanel organizationId={product.identity.organizationId} />
);
