import type { ProductDetails } from '../productDetails.ts';
import type { DetailChoices } from './detailChoices.ts';

export interface PartProps {
  readonly details: ProductDetails;
  readonly choices: DetailChoices;
  readonly onChange: (changes: Partial<ProductDetails>) => void;
  /** Which item of a part can't be kept as it is. */
  readonly faultIn: (part: keyof ProductDetails) => number | undefined;
}
