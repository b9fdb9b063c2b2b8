import type { ProductDetails } from '../productDetails.ts';
import type { DetailChoices } from './detailChoices.ts';

export interface PartProps {
  readonly details: ProductDetails;
  readonly choices: DetailChoices;
  readonly onChange: (changes: Partial<ProductDetails>) => void;
}
