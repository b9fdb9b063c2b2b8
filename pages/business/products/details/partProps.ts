import type { ProductDetails } from '../productDetails.ts';
import type { DetailChoices } from './detailChoices.ts';

/** A part names all that it reads of the details: it is drawn again when that changes. */
export interface PartProps<Read extends keyof ProductDetails> {
  readonly details: Pick<ProductDetails, Read>;
  readonly choices: DetailChoices;
  readonly onChange: (changes: Partial<ProductDetails>) => void;
  /** Which item of a part can't be kept as it is. */
  readonly faultIn: (part: keyof ProductDetails) => number | undefined;
}
