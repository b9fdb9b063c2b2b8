import { optional, record, text, type ValueOf } from '#core/values/replyFields.ts';
import { pictureDelivery } from '../product/publishedProduct.ts';

export const adContent = { headline: text(120), body: text(500), picture: optional(pictureDelivery) };

/** What a business says in an ad. */
export const plannedAd = record(adContent);
export type PlannedAd = ValueOf<typeof plannedAd>;
