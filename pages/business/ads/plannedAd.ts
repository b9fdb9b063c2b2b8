import type { PublishedPicture } from '../product/pictureDelivery.ts';

/** Where ads are to stand: among the posts at home, and before the streams above them. */
export const placements = ['feed', 'live_now_discovery'] as const;

/** What the button of an ad does. */
export const callsToAction = ['visit_site', 'follow', 'watch'] as const;

/** What a business says in an ad. */
export interface PlannedAd {
  readonly headline: string;
  readonly body: string;
  readonly picture: PublishedPicture | null;
  readonly callToAction: (typeof callsToAction)[number];
}
