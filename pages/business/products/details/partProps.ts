import type { StructuredProductDetails } from '../structuredProductDetails.ts';
import type { DetailChoices } from './detailChoices.ts';

/** A part names all that it reads of the details: it is drawn again when that changes. */
export interface PartProps<Read extends keyof StructuredProductDetails> {
  readonly details: Pick<StructuredProductDetails, Read>;
  readonly choices: DetailChoices;
  readonly onChange: (changes: Partial<StructuredProductDetails>) => void;
  /** Which item of a part can't be kept as it is. */
  readonly faultIn: (part: keyof StructuredProductDetails) => number | undefined;
}
