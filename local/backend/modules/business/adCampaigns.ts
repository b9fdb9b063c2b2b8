import {
  type AdCampaignDraft,
  campaignActions,
  campaignDraft,
  campaignStates,
  countDays,
  isEditable,
  listActions,
  type Planning,
  policyReasons,
  validateCampaignStep,
} from '#business/campaigns/campaign.ts';
import { campaignEditors, campaignReaders } from '#business/campaigns/campaignRoles.ts';
import { platformSellerIdentity } from '#core/config/platformSeller.ts';
import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { readGiven } from '../../core/readGiven.ts';
import { currentTime, fail, id, json, now, oneOf, type Row, table, time, uuid } from '../../core/schema.ts';
import { community_live_screen_sessions, isOver } from '../live/shares.ts';
import { listPublicProducts, namePicture } from './products.ts';
import { admitMember, organization_members } from './teams.ts';

/** What businesses want to advertise, and how far each of these plans is. */
export const business_ad_campaigns = table({
  id,
  organization_id: uuid.refs('business_profiles', 'cascade'),
  draft: json<AdCampaignDraft>(),
  status: oneOf(...campaignStates).default('draft'),
  /** Why operators want it changed, or don't want it at all. */
  reason_code: oneOf(...policyReasons).null,
  /** Of the last change, so that nothing is done a second time for whoever asks again. */
  request_id: uuid.null,
  created_at: now,
  updated_at: time.default(currentTime),
});
export type CampaignRow = Row<typeof business_ad_campaigns>;

export const ofCampaigns = { target_organization_id: uuid, expected_session_id: uuid };

interface CampaignArgs {
  readonly target_organization_id: string;
  readonly expected_session_id: string;
}

export const admitReader = (ctx: Ctx, args: CampaignArgs) =>
  admitMember(ctx, { ...args, expected_subject_id: ctx.me }, campaignReaders);
const admitPlanner = (ctx: Ctx, args: CampaignArgs) =>
  admitMember(ctx, { ...args, expected_subject_id: ctx.me }, campaignEditors);

const makePlanning = (): Planning => ({
  currency: 'TRY',
  startDateMin: currentTime().slice(0, 10),
  maxDays: 90,
  minBudgetMinor: 10_000,
  maxBudgetMinor: 100_000_000,
  productionDelivery: false,
});

const taxRate = 0.2;

export function describeCampaign({ id, draft, status, reason_code, updated_at }: CampaignRow) {
  const { budgetMode, budgetMinor } = draft;
  const plannedNetMinor = budgetMinor && budgetMinor * (budgetMode === 'daily' ? countDays(draft) : 1);
  const taxMinor = plannedNetMinor && Math.round(plannedNetMinor * taxRate);
  return {
    id,
    ...draft,
    status,
    safeReviewReason: reason_code,
    updatedAt: updated_at,
    productionDelivery: false,
    currency: makePlanning().currency,
    plannedNetMinor,
    taxMinor,
    plannedGrossMinor: plannedNetMinor && plannedNetMinor + taxMinor!,
  };
}

export function findCampaign(db: Database, args: CampaignArgs & { readonly target_campaign_id: string }): CampaignRow {
  const { target_campaign_id: id, target_organization_id: organization_id } = args;
  return db(business_ad_campaigns).find({ id, organization_id }) ?? fail('NOT_FOUND', 'P0002');
}

/** The newest change first. */
export const list_business_ad_campaigns = rpc(ofCampaigns, (ctx, args) => {
  const role = admitReader(ctx, args);
  const { target_organization_id: organization_id } = args;
  return {
    capabilities: { canRead: true, canWrite: campaignEditors.some(one => one === role) },
    planning: {
      ...makePlanning(),
      sellerName: platformSellerIdentity.sellerDisplayName,
      sellerVkn: platformSellerIdentity.vkn,
    },
    campaigns: ctx
      .db(business_ad_campaigns)
      .where({ organization_id })
      .sort((one, other) => (one.updated_at < other.updated_at ? 1 : -1))
      .map(describeCampaign),
    liveSources: listStreams(ctx.db, organization_id),
  };
});

/** What the team of a business shows everybody at the moment. */
function listStreams(db: Database, organization_id: string) {
  const isMember = (user_id: string) => db(organization_members).has({ organization_id, user_id });
  return db(community_live_screen_sessions)
    .where(share => !isOver(share) && share.is_public && isMember(share.broadcaster_user_id))
    .map(({ id, title }) => ({ id, title }));
}

/** Those that operators have approved with a product. */
export const listPictures = (db: Database, organization_id: string) =>
  listPublicProducts(db, { organization_id }).flatMap(({ revision }) =>
    revision.content.media.map(({ id, width, height }) => ({ id, width, height, preview: namePicture(revision, id) })),
  );

export const list_business_ad_campaign_media = rpc(ofCampaigns, (ctx, args) => {
  admitReader(ctx, args);
  return listPictures(ctx.db, args.target_organization_id);
});

/** A plan may be unfinished, but what it would cost is written in the list from the beginning. */
function checkCost({ budgetMinor, ...draft }: AdCampaignDraft): void {
  const least = { startDateMin: draft.startDate, minBudgetMinor: 0 };
  const found = validateCampaignStep(
    { ...draft, budgetMinor: budgetMinor ?? 0 },
    { ...makePlanning(), ...least },
    'budget',
  );
  if (found) refuse(found);
}

const refuse = ({ fault }: NonNullable<ReturnType<typeof validateCampaignStep>>) =>
  fail(`CAMPAIGN_${fault.toUpperCase()}_INVALID`);

const changed = (request_id: string) => ({ request_id, updated_at: currentTime() });

export const save_business_ad_campaign = rpc(
  { ...ofCampaigns, target_campaign_id: uuid.null, target_draft: json<unknown>(), target_request_id: uuid },
  (ctx, args) => {
    admitPlanner(ctx, args);
    const { target_organization_id: organization_id, target_campaign_id, target_request_id } = args;
    const rows = ctx.db(business_ad_campaigns);
    const done = rows.find({ organization_id, request_id: target_request_id });
    if (done) return describeCampaign(done);
    const draft = readGiven(campaignDraft, args.target_draft) ?? fail('VALIDATION_ERROR', '22023');
    if (draft.name.trim().length < 2) fail('CAMPAIGN_NAME_INVALID');
    checkCost(draft);
    const change = { draft, ...changed(target_request_id) };
    if (!target_campaign_id) return describeCampaign(rows.insert({ organization_id, ...change }));
    const { id, ...current } = findCampaign(ctx.db, { ...args, target_campaign_id });
    if (!isEditable(current)) fail('CAMPAIGN_STATE_CONFLICT');
    return describeCampaign(rows.update({ id }, change)[0]!);
  },
);

/** What becomes of a campaign. A copy begins anew. */
const outcomes = { submit: 'submitted', withdraw: 'draft', pause: 'paused', archive: 'archived' } as const;

export const act_on_business_ad_campaign = rpc(
  { ...ofCampaigns, target_campaign_id: uuid, target_action: oneOf(...campaignActions), target_request_id: uuid },
  (ctx, args) => {
    admitPlanner(ctx, args);
    const { target_organization_id: organization_id, target_action: action, target_request_id } = args;
    const rows = ctx.db(business_ad_campaigns);
    const done = rows.find({ organization_id, request_id: target_request_id });
    if (done) return describeCampaign(done);
    const { id, draft, status } = findCampaign(ctx.db, args);
    const change = changed(target_request_id);
    if (action === 'duplicate') return describeCampaign(rows.insert({ organization_id, draft, ...change }));
    const isAllowed =
      action === 'submit' ? isEditable({ status }) : listActions({ status, allowedActions: null }).includes(action);
    if (!isAllowed) fail('CAMPAIGN_STATE_CONFLICT');
    if (action === 'submit') checkWhole(ctx.db, organization_id, draft);
    return describeCampaign(rows.update({ id }, { status: outcomes[action], reason_code: null, ...change })[0]!);
  },
);

/** Refuses to look at what isn't finished, or shows what nobody has approved. */
function checkWhole(db: Database, organization_id: string, draft: AdCampaignDraft): void {
  const found = validateCampaignStep(draft, makePlanning());
  if (found) refuse(found);
  const { mediaAssetId, liveSessionId } = draft.creative;
  const has = (list: readonly { readonly id: string }[], id: string) => list.some(one => one.id === id);
  if (mediaAssetId && !has(listPictures(db, organization_id), mediaAssetId)) fail('CAMPAIGN_MEDIA_INVALID');
  if (liveSessionId && !has(listStreams(db, organization_id), liveSessionId)) fail('CAMPAIGN_STREAM_INVALID');
}
