/*
 * Keeps who follows which business and tells how many do. Anybody's summary holds just the count,
 * while the viewer's answer adds whether they follow it themselves. A change goes through
 * `writeOnce` under its request id, and the answer is then read from the table.
 */
import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { bool, fail, now, table, uuid } from '../../core/schema.ts';
import { findPublicBusiness } from './businesses.ts';
import { answerInSession } from './replies.ts';
import { writeOnce } from './writeOnce.ts';

/**
 * Business and person form the key together, so following twice leaves a single row.
 */
export const business_followers = table({
  organization_id: uuid.pk.refs('business_profiles', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  followed_at: now,
});

/**
 * Counted from the rows at each call, so there is no stored total to keep in step.
 */
const summarize = (db: Database, organizationId: string) => ({
  schemaVersion: 1,
  organizationId,
  followerCount: db(business_followers).where({ organization_id: organizationId }).length,
});

export const get_public_business_social_summary_v1 = rpc({ target_organization_id: uuid }, ({ db }, args) => {
  const organization_id = args.target_organization_id;
  // A business that isn't public yields null here, whereas `tellViewer` raises an error for it.
  return findPublicBusiness(db, { organization_id }) ? summarize(db, organization_id) : null;
});

function tellViewer(ctx: Ctx, organization_id: string) {
  if (!findPublicBusiness(ctx.db, { organization_id })) fail('BUSINESS_PROFILE_UNAVAILABLE');
  const following = ctx.db(business_followers).has({ organization_id, user_id: ctx.me });
  return answerInSession(ctx, organization_id, { following, publicSummary: summarize(ctx.db, organization_id) });
}

export const get_business_viewer_context_v1 = rpc({ target_organization_id: uuid }, (ctx, args) =>
  tellViewer(ctx, args.target_organization_id),
);

export const set_business_profile_following_v1 = rpc(
  { target_organization_id: uuid, target_following: bool, target_request_id: uuid },
  (ctx, args) => {
    const { target_organization_id: organization_id, target_following: following } = args;
    const { db, me: user_id } = ctx;
    const follow = () => {
      // Both branches can be applied repeatedly: a second follow adds no row, and unfollowing
      // without a row removes nothing.
      if (following) db(business_followers).upsert({ organization_id, user_id });
      else db(business_followers).delete({ organization_id, user_id });
      return following;
    };
    // What it returns isn't needed, since `tellViewer` reads the current state. After a later
    // unfollow, a repeated follow request therefore answers with how things stand now.
    writeOnce(ctx, args, follow, 'IDEMPOTENCY_MISMATCH');
    return tellViewer(ctx, organization_id);
  },
);
