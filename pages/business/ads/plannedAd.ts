import { optional, record, text, type ValueOf } from '../contract/fields.ts';
import { pictureDelivery } from '../product/publishedProduct.ts';

/** What a business says in an ad. */
export const plannedAd = record({ headline: text(120), body: text(500), picture: optional(pictureDelivery) });
export type PlannedAd = ValueOf<typeof plannedAd>;
