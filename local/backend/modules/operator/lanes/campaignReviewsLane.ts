import { policyReasons } from '#business/campaigns/campaign.ts';
import { campaignEditors } from '#business/campaigns/campaignRoles.ts';
import type { Database } from '../../../core/database.ts';
import { currentTime, fail } from '../../../core/schema.ts';
import { business_ad_campaigns, type CampaignRow } from '../../business/adCampaigns.ts';
import { business_ad_reports, describeAd } from '../../business/adDelivery.ts';
import { business_profiles } from '../../business/businesses.ts';
import { organization_members, refuseOwnBusiness } from '../../business/teams.ts';
import { community_live_screen_sessions } from '../../live/shares.ts';
import { notify } from '../../notifications/notifications.ts';
import type { ReviewLane } from '../reviewLanes.ts';

/** What an operator has to know of it. Its picture was approved with a product. */
const describe = (db: Database, { id, organization_id, draft }: CampaignRow) => ({
  advertiser: db(business_profiles).need(organization_id).display_name,
  draft,
  picture: describeAd(db, id).picture,
  stream: db(community_live_screen_sessions).get(draft.creative.liveSessionId ?? '')?.title ?? null,
  reports: listReports(db, id).length,
});

const listReports = (db: Database, campaign_id: string) =>
  db(business_ad_reports).where({ campaign_id, is_answered: false });

export const campaignReviewsLane: ReviewLane = {
  permission: 'products.review',
  rows: db =>
    db(business_ad_campaigns)
      .where(
        ({ id, status }) =>
          status === 'submitted' || status === 'in_review' || (status === 'approved' && listReports(db, id).length > 0),
      )
      .map(row => ({
        id: row.id,
        title: row.draft.name,
        status: row.status,
        updatedAt: row.updated_at,
        campaign: describe(db, row),
      })),
  decide(ctx, id, decision, reasonCode) {
    const { db } = ctx;
    const before = db(business_ad_campaigns).need(id);
    refuseOwnBusiness(ctx, before.organization_id);
    const status = decision as 'in_review' | 'approved' | 'requires_changes' | 'rejected';
    const isRefused = status === 'requires_changes' || status === 'rejected';
    const reason_code = policyReasons.find(one => one === reasonCode) ?? null;
    if (isRefused !== (reason_code !== null)) fail('VALIDATION_ERROR', '22023');
    const [campaign] = db(business_ad_campaigns).update({ id }, { status, reason_code, updated_at: currentTime() });
    db(business_ad_reports).update({ campaign_id: id }, { is_answered: true });
    // An ad that may stay is no news.
    if (status !== 'in_review' && status !== before.status) tellPlanners(db, campaign!);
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
