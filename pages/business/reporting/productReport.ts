import type { ShownProduct } from '../product/shownProduct.ts';

export interface ProductReport {
  readonly target: ShownProduct;
  /** Of what the backend knew of the product when the person read it. */
  readonly contextDigest: string;
  readonly reason: string;
  readonly details: string;
  /** The same report counts once, however often it arrives. */
  readonly requestId: string;
}

export const longestReason = 80;
export const longestDetails = 1_000;

const countCharacters = (value: string) => Array.from(value).length;

/** What the backend takes: a reason in one line, and as many lines of details as somebody wants to give. */
export const isCompleteReport = ({ reason, details }: Pick<ProductReport, 'reason' | 'details'>): boolean =>
  countCharacters(reason.trim()) >= 2 &&
  countCharacters(reason) <= longestReason &&
  countCharacters(details) <= longestDetails &&
  !/\p{Cc}/u.test(reason) &&
  !/[^\P{Cc}\t\n\r]/u.test(details);
