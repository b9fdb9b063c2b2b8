import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { fail, int, oneOf, type Row, text, time, uuid } from '../../core/schema.ts';
import { publisher_badges, publisher_profiles } from '../live/publishers.ts';
import { operator_audit, requireOperator } from '../operator/operators.ts';
import {
  accountKind,
  describeApplication,
  evaluate,
  isAwaited,
  publisher_applications,
  publisher_live_bans,
} from './publisherProgram.ts';
import { endOffer } from './subscriptionOffers.ts';
import { tellApplicant } from './tellApplicant.ts';

type Application = Row<typeof publisher_applications>;

/** What those who decide see beyond what the applicant does. */
function describeForReview(db: Database, application: Application) {
  const { user_id, decision_reason, internal_notes } = application;
  const { eligibilityPaths, activeFollowerCount, largestOwnedCommunityActiveMemberCount } = evaluate(db, user_id);
  return {
    ...describeApplication(application),
    // Without it operators see neither how many people an applicant reaches nor earlier decisions.
    ...beyond({
      userId: user_id,
      decisionReason: decision_reason,
      internalNotes: internal_notes,
      eligibilityPaths,
      activeFollowerCount,
      largestOwnedCommunityActiveMemberCount,
    }),
  };
}

/** What waits longest comes first. */
export const list_publisher_application_reviews = rpc(
  {
    target_status: text.null,
    target_type: accountKind.null,
    target_eligibility_filter: text.null,
    target_limit: int,
  },
  ({ db, me }, { target_status, target_type, target_eligibility_filter: path, target_limit }) => {
    requireOperator(db, me, 'programs.review');
    return db(publisher_applications)
      .where({})
      .filter(({ status }) => target_status === null || status === target_status)
      .filter(({ application_type }) => target_type === null || application_type === target_type)
      .filter(({ user_id }) => path === null || evaluate(db, user_id).eligibilityPaths.includes(path))
      .sort((one, other) => one.submitted_at.localeCompare(other.submitted_at))
      .slice(0, target_limit)
      .map(application => describeForReview(db, application));
  },
);

const news = { additional_information_required: 'asked', approved: 'approved', rejected: 'declined' } as const;

/** Whoever is approved can be found in Live Now at once. */
export const review_publisher_application = rpc(
  {
    target_application_id: uuid,
    // Whether operators decide about creators in the words of the status that follows (`approved`) was never agreed.
    target_decision: oneOf('under_review', 'additional_information_required', 'approved', 'rejected'),
    target_reason: text.null,
    target_internal_notes: text.null,
  },
  ({ db, me }, { target_application_id, target_decision: status, target_reason, target_internal_notes }) => {
    requireOperator(db, me, 'programs.review');
    const known = db(publisher_applications).get(target_application_id) ?? fail('NOT_FOUND', 'P0002');
    if (known.user_id === me) fail('OWN_APPLICATION', 'PT409');
    if (!isAwaited(known)) fail('PUBLISHER_REVIEW_DECIDED', '23505');
    const decision = { status, decision_reason: target_reason, internal_notes: target_internal_notes };
    const [application] = db(publisher_applications).update({ id: known.id }, decision);
    const { user_id } = known;
    if (status === 'approved') {
      const { application_type, display_publisher_name, short_bio: bio, categories } = known;
      db(publisher_profiles).insert({
        user_id,
        account_kind: application_type,
        display_publisher_name,
        bio,
        categories,
      });
      db(publisher_badges).insert({ user_id, badge_type: application_type });
    }
    db(operator_audit).insert({
      actor_id: me,
      action_type: `publisher_application.${status}`,
      target_type: 'publisher_application',
      target_id: known.id,
    });
    if (status !== 'under_review') {
      tellApplicant(db, { user_id, program: 'creator', news: news[status], application_id: known.id });
    }
    return describeForReview(db, application!);
  },
);

export const set_publisher_live_ban = rpc(
  { target_user_id: uuid, target_reason: text, target_expires_at: time.null },
  ({ db, me }, { target_user_id: user_id, target_reason: reason, target_expires_at: expires_at }) => {
    requireOperator(db, me, 'programs.review');
    db(publisher_live_bans).upsert({ user_id, reason, expires_at });
    db(publisher_profiles).update({ user_id }, { status: 'suspended' });
    db(publisher_badges).update({ user_id }, { status: 'suspended' });
    endOffer(db, user_id);
    return true;
  },
);
