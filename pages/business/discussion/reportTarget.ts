import { id, record, type ValueOf, version } from '#core/values/replyFields.ts';
import { shownProduct } from '../product/shownProduct.ts';
import { entryKind } from './entry.ts';

/** Just what somebody has read: this entry in this version. */
export const reportTarget = record({
  entryKind,
  entryId: id,
  entryVersion: version,
  productId: id,
  originalReference: shownProduct,
});
export type ReportTarget = ValueOf<typeof reportTarget>;
