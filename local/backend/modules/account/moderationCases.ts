import { beyond } from '../../core/beyond.ts';
import { rpc } from '../../core/module.ts';
import { currentTime, fail, id, json, now, oneOf, table, text, uuid } from '../../core/schema.ts';
import { excerptOf } from '../notifications/excerpt.ts';
import { isObjectedTo, isStanding, moderation_decisions } from './moderationDecisions.ts';

/** What the automatic moderation noticed, and what people made of it. */
export const shadow_moderation_observations = table({
  id,
  author_id: uuid.refs('profiles', 'cascade'),
  surface: text.default('message'),
  resource_id: uuid.default(() => crypto.randomUUID()),
  /** What was written, as long as somebody may have to decide about it. */
  excerpt: text.null,
  /** How sure the machine was of each thing that it noticed, from 0 to 1. */
  flags: json<readonly { score: number }[]>().default(() => [{ score: 0.8 }]),
  review_status: oneOf('unreviewed', 'confirmed', 'dismissed').default('unreviewed'),
  /** Whoever objects is heard by somebody else. */
  reviewed_by: uuid.null.refs('profiles', 'set null'),
  appeal_status: oneOf('none', 'open', 'accepted', 'denied').default('none'),
  appeal_reason: text.null,
  created_at: now,
});

/** What the machine noticed, and what people have decided: the latter with what it was and why. */
export const list_my_shadow_moderation_cases_v1 = rpc({}, ({ db, me }) => {
  const noticed = db(shadow_moderation_observations)
    .where({ author_id: me })
    .map(({ id, created_at: createdAt, review_status: reviewStatus, appeal_status: appealStatus }) => ({
      id,
      createdAt,
      reviewStatus,
      appealStatus,
    }));
  const decided = db(moderation_decisions)
    .where({ user_id: me })
    .filter(decision => isStanding(db, decision))
    .map(decision => {
      const { id, created_at: createdAt, appeal_status, action, place, reason } = decision;
      const appealStatus = isObjectedTo(decision) ? 'open' : appeal_status;
      const text = decision.text && excerptOf(decision.text);
      // Without it nobody reads what was decided about them, and why.
      return beyond({ id, createdAt, reviewStatus: 'confirmed', appealStatus, action, place, text, reason });
    });
  return [...noticed, ...decided].toSorted((one, other) => other.createdAt.localeCompare(one.createdAt));
});

export const appeal_shadow_moderation_v1 = rpc(
  { target_observation_id: uuid, target_reason: text },
  ({ db, me }, { target_observation_id, target_reason }) => {
    if (target_reason.length < 10 || target_reason.length > 500) fail('VALIDATION_ERROR');
    const decided = { id: target_observation_id, user_id: me, appeal_status: 'none' } as const;
    const objection = { appeal_status: 'open', objection: target_reason, updated_at: currentTime() } as const;
    if (db(moderation_decisions).update(decided, objection).length) return true;
    const own = db(shadow_moderation_observations).find({ id: target_observation_id, author_id: me });
    if (own?.review_status !== 'confirmed' || own.appeal_status !== 'none') fail('APPEAL_NOT_POSSIBLE');
    const appeal = { appeal_status: 'open', appeal_reason: target_reason } as const;
    db(shadow_moderation_observations).update({ id: own.id }, appeal);
    return true;
  },
);
