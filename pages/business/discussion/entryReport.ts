import { id, record, type ValueOf } from '../contract/fields.ts';
import { shownProduct } from '../product/shownProduct.ts';
import { decimal, entryKind } from './entry.ts';
import { countCharacters } from './entryText.ts';

export const longestReason = 80;
export const longestDetails = 1_000;

/** Just what somebody has read: this entry in this version. */
export const reportTarget = record({
  ...{ entryKind, entryId: id, entryVersion: decimal, productId: id, originalReference: shownProduct },
});
export type ReportTarget = ValueOf<typeof reportTarget>;

const hidden = /[^\P{C}\t\n\r]/u;

/** What is sent of what somebody has typed. Undefined while it says too little or too much. */
export function toReportWords(reason: string, details: string) {
  const words = { reason: reason.trim(), details: details.replaceAll('\r\n', '\n').trim() };
  const length = countCharacters(words.reason);
  const isWhole = length >= 2 && length <= longestReason && countCharacters(words.details) <= longestDetails;
  return isWhole && !/\p{C}/u.test(words.reason) && !hidden.test(words.details) ? words : undefined;
}
