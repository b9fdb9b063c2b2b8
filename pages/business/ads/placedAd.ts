import { id, one, optional, record, text, type ValueOf } from '#core/values/replyFields.ts';
import { sellerDestination } from '../product/publishedProduct.ts';
import { adContent } from './plannedAd.ts';

/** Where ads stand besides the breaks of streams: among the posts at home, and before the streams above them. */
export const placements = ['feed', 'live_now_discovery'] as const;
export type Placement = (typeof placements)[number];

/** What the button of an ad does. */
export const callsToAction = ['visit_site', 'follow', 'watch'] as const;

/** Why somebody sees it. */
const adReasons = ['GENERAL_MARKET', 'NON_PERSONALIZED'] as const;

/** An ad that the backend has chosen for the signed-in person. */
export const placedAd = record({
  deliveryId: id,
  ...adContent,
  callToAction: one(...callsToAction),
  whyThisAd: one(...adReasons),
  advertiser: record({ businessAccountId: id, displayName: text(240) }),
  /** Where its button leads, if not to the business itself. */
  destination: optional(sellerDestination),
  liveSessionId: optional(id),
});
export type PlacedAd = ValueOf<typeof placedAd>;

/** What becomes of an ad. `HIDE` is for all of its advertiser. */
export type PlacedAdEvent = 'IMPRESSION' | 'CLICK' | 'HIDE' | 'REPORT';
