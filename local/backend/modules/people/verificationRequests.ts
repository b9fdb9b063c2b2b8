import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, id, list, now, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { communities, requirePermission } from '../communities/communities.ts';
import { verification_badges } from './badges.ts';
import { nameOf, profiles } from './profiles.ts';

/** People who decide for the service. */
export const verification_reviewers = table({ user_id: uuid.pk.refs('profiles', 'cascade') });

export const verification_requests = table({
  id,
  target_type: oneOf('profile', 'community'),
  target_id: uuid.index,
  requested_by: uuid.refs('profiles', 'cascade'),
  type: text,
  status: oneOf('pending', 'approved', 'rejected', 'revoked').default('pending'),
  category: text,
  reason: text,
  links: list(text),
  supporting_text: text.null,
  requested_at: now,
  reviewed_at: time.null,
  decision_reason: text.null,
});
type Request = Row<typeof verification_requests>;
type Target = Pick<Request, 'target_type' | 'target_id'>;

const describe = (db: Database, request: Request) => ({
  id: request.id,
  targetType: request.target_type,
  targetId: request.target_id,
  targetName:
    request.target_type === 'community' ? db(communities).get(request.target_id)?.name : nameOf(db, request.target_id),
  type: request.type,
  status: request.status,
  category: request.category,
  reason: request.reason,
  officialLinks: request.links,
  supportingText: request.supporting_text,
  requestedAt: request.requested_at,
  reviewedAt: request.reviewed_at,
  decisionReason: request.decision_reason,
});

const listFor = (db: Database, target: Target) =>
  db(verification_requests)
    .where(target)
    .sort((one, other) => other.requested_at.localeCompare(one.requested_at))
    .map(request => describe(db, request));

interface Application {
  request_category: string;
  request_reason: string;
  request_links: string[];
  request_supporting_text: string | null;
}
const application = {
  request_category: text,
  request_reason: text,
  request_links: list(text),
  request_supporting_text: text.null,
};

function apply(db: Database, me: string, target: Target, type: string, wanted: Application) {
  const isActive = ({ status }: Request) => status === 'pending' || status === 'approved';
  if (db(verification_requests).where(target).some(isActive)) fail('VERIFICATION_REQUEST_ACTIVE', '23505');
  const length = wanted.request_reason.trim().length;
  if (length < 20 || length > 1000 || wanted.request_links.length > 5) fail('VERIFICATION_REQUEST_INVALID', '23514');
  const request = db(verification_requests).insert({
    ...target,
    requested_by: me,
    type,
    category: wanted.request_category,
    reason: wanted.request_reason.trim(),
    links: wanted.request_links,
    supporting_text: wanted.request_supporting_text,
  });
  return describe(db, request);
}

export const get_own_profile_verification_requests = rpc({}, ({ db, me }) =>
  listFor(db, { target_type: 'profile', target_id: me }),
);

export const get_community_verification_requests = rpc({ target_community_id: uuid }, ({ db, me }, args) => {
  requirePermission(db, me, 'manageCommunity', args.target_community_id);
  return listFor(db, { target_type: 'community', target_id: args.target_community_id });
});

export const request_profile_verification = rpc({ request_type: text, ...application }, ({ db, me }, args) =>
  apply(db, me, { target_type: 'profile', target_id: me }, args.request_type, args),
);

export const request_community_verification = rpc(
  { target_community_id: uuid, ...application },
  ({ db, me }, { target_community_id: target_id, ...wanted }) => {
    requirePermission(db, me, 'manageCommunity', target_id);
    return apply(db, me, { target_type: 'community', target_id }, 'official_community', wanted);
  },
);

export const requireReviewer = (db: Database, user_id: string) =>
  db(verification_reviewers).get(user_id) ?? fail('PERMISSION_DENIED', '42501');

export const list_verification_review_requests = rpc(
  { request_status: text.null },
  ({ db, me }, { request_status }) => {
    requireReviewer(db, me);
    return db(verification_requests)
      .where({})
      .filter(({ status }) => request_status === null || status === request_status)
      .map(request => describe(db, request));
  },
);

const labels: Readonly<Record<string, string>> = {
  official_community: 'Official community',
  creator_verified: 'Verified creator',
  verified_user: 'Verified person',
};

/** What is approved shows beside the name at once, and what is withdrawn no longer does. */
export const review_verification_request = rpc(
  {
    target_type: oneOf('profile', 'community'),
    target_request_id: uuid,
    next_status: oneOf('approved', 'rejected', 'revoked'),
    review_reason: text,
  },
  ({ db, me }, { target_type, target_request_id: request_id, next_status: status, review_reason }) => {
    requireReviewer(db, me);
    if (db(verification_requests).get(request_id)?.requested_by === me) fail('OWN_DECISION');
    const decision = { status, reviewed_at: currentTime(), decision_reason: review_reason.trim() };
    const [request] = db(verification_requests).update({ id: request_id, target_type }, decision);
    if (!request) fail('NOT_FOUND');
    const subject = { subject_type: target_type === 'profile' ? 'user' : 'community', subject_id: request.target_id };
    if (status === 'approved') {
      const badge_kind = request.type === 'official_community' ? 'official_community' : 'verified_user';
      db(verification_badges).insert({ ...subject, badge_kind, label: labels[request.type] ?? 'Verified' });
    } else {
      db(verification_badges).update({ ...subject, revoked_at: null }, { revoked_at: currentTime() });
    }
    // Pages read somebody's marks anew when their profile changes.
    if (target_type === 'profile') db(profiles).update({ id: request.target_id }, { updated_at: currentTime() });
    return describe(db, request);
  },
);
