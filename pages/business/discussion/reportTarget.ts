import { id, record, type ValueOf } from '../contract/fields.ts';
import { shownProduct } from '../product/shownProduct.ts';
import { decimal, entryKind } from './entry.ts';

/** Just what somebody has read: this entry in this version. */
export const reportTarget = record({
  ...{ entryKind, entryId: id, entryVersion: decimal, productId: id, originalReference: shownProduct },
});
export type ReportTarget = ValueOf<typeof reportTarget>;
