import { policyReasons } from '#business/campaigns/campaign.ts';
import { campaignEditors } from '#business/campaigns/campaignRoles.ts';
import { beyond } from '../../../core/beyond.ts';
import type { Database } from '../../../core/database.ts';
import { currentTime, fail } from '../../../core/schema.ts';
import { business_ad_campaigns, type CampaignRow } from '../../business/adCampaigns.ts';
import { business_profiles } from '../../business/businesses.ts';
import { findPicture } from '../../business/campaignStanding.ts';
import { organization_members, refuseOwnBusiness } from '../../business/teams.ts';
import { community_live_screen_sessions } from '../../live/shares.ts';
import { notify } from '../../notifications/notifications.ts';
import type { ReviewLane } from '../reviewLanes.ts';

/** What an operator has to know of it. Its picture was approved with a product. */
const describe = (db: Database, { organization_id, draft }: CampaignRow) => ({
  advertiser: db(business_profiles).need(organization_id).display_name,
  draft,
  picture: findPicture(db, organization_id, draft.creative.mediaAssetId),
  stream: db(community_live_screen_sessions).get(draft.creative.liveSessionId ?? '')?.title ?? null,
});

/** In as many words as the list takes. */
const writeAd = ({ draft: { creative } }: CampaignRow) =>
  [creative.headline, creative.body, creative.destinationUrl].filter(Boolean).join('\n').slice(0, 1_100);

export const campaignReviewsLane: ReviewLane = {
  permission: 'products.review',
  rows: db =>
    db(business_ad_campaigns)
      .where(({ status }) => status === 'submitted' || status === 'in_review')
      .map(row => ({
        id: row.id,
        title: row.draft.name,
        status: row.status,
        updatedAt: row.updated_at,
        detail: writeAd(row),
        ...beyond({ campaign: describe(db, row) }),
      })),
  decide(ctx, id, decision, reasonCode) {
    const { db } = ctx;
    refuseOwnBusiness(ctx, db(business_ad_campaigns).need(id).organization_id);
    const status = decision as 'in_review' | 'approved' | 'requires_changes' | 'rejected';
    const isRefused = status === 'requires_changes' || status === 'rejected';
    const reason_code = policyReasons.find(one => one === reasonCode) ?? null;
    if (isRefused !== (reason_code !== null)) fail('VALIDATION_ERROR', '22023');
    const [campaign] = db(business_ad_campaigns).update({ id }, { status, reason_code, updated_at: currentTime() });
    if (status !== 'in_review') tellPlanners(db, campaign!);
  },
};

function tellPlanners(db: Database, { id, organization_id, draft, status }: CampaignRow): void {
  for (const { user_id: recipient_id, role } of db(organization_members).where({ organization_id })) {
    if (!campaignEditors.some(one => one === role)) continue;
    notify(db, {
      // Who decided is nobody's business but the operators'.
      recipient_id,
      actor_id: null,
      notification_type: 'business_campaign_review',
      category: 'system',
      title: draft.name,
      preview: '',
      context_kind: 'business',
      context_label: '',
      resource_id: id,
      safe_metadata: { organization_id },
      source_event_id: `campaign-review-${status}:${crypto.randomUUID()}`,
    });
  }
}
