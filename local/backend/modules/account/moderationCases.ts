import { rpc } from '../../core/module.ts';
import { fail, id, json, now, oneOf, table, text, uuid } from '../../core/schema.ts';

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

export const list_my_shadow_moderation_cases_v1 = rpc({}, ({ db, me }) =>
  db(shadow_moderation_observations)
    .where({ author_id: me })
    .map(({ id, created_at: createdAt, review_status: reviewStatus, appeal_status: appealStatus }) => ({
      ...{ id, createdAt, reviewStatus, appealStatus },
    })),
);

export const appeal_shadow_moderation_v1 = rpc(
  { target_observation_id: uuid, target_reason: text },
  ({ db, me }, { target_observation_id, target_reason }) => {
    const own = db(shadow_moderation_observations).find({ id: target_observation_id, author_id: me });
    if (own?.review_status !== 'confirmed' || own.appeal_status !== 'none') fail('APPEAL_NOT_POSSIBLE');
    if (target_reason.length < 10 || target_reason.length > 500) fail('VALIDATION_ERROR');
    const appeal = { appeal_status: 'open', appeal_reason: target_reason } as const;
    db(shadow_moderation_observations).update({ id: own.id }, appeal);
    return true;
  },
);
