import { optional, record, text, type ValueOf } from '#core/values/replyFields.ts';
import { publishedPicture } from '../product/pictureDelivery.ts';

export const adContent = { headline: text(120), body: text(500), picture: optional(publishedPicture) };

/** What a business says in an ad. */
export const plannedAd = record(adContent);
export type PlannedAd = ValueOf<typeof plannedAd>;
