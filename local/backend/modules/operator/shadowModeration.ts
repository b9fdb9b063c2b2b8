import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { fail, int, oneOf, type Row, text, uuid } from '../../core/schema.ts';
import { shadow_moderation_observations } from '../account/moderationCases.ts';
import { tellOfObjection } from '../account/moderationDecisions.ts';
import { requireOperator } from './operators.ts';
import { recordDecision } from './recordDecision.ts';

type Observation = Row<typeof shadow_moderation_observations>;

const findObservation = (db: Database, id: string): Observation =>
  db(shadow_moderation_observations).get(id) ?? fail('NOT_FOUND', 'P0002');

/** What nobody has looked at yet, and what people object to. The newest first. */
export const list_shadow_moderation_queue_v1 = rpc({ target_limit: int }, ({ db, me }, { target_limit }) => {
  requireOperator(db, me, 'moderation.review');
  return db(shadow_moderation_observations)
    .where(({ review_status, appeal_status }) => review_status === 'unreviewed' || appeal_status === 'open')
    .toSorted((one, other) => other.created_at.localeCompare(one.created_at))
    .slice(0, target_limit)
    .map(({ id, surface, resource_id: resourceId, created_at: createdAt, flags, ...state }) => ({
      id,
      surface,
      resourceId,
      createdAt,
      flags,
      reviewStatus: state.review_status,
      confidence: null,
      appealStatus: state.appeal_status,
      ...beyond({ appealReason: state.appeal_reason }),
    }));
});

export const read_shadow_moderation_evidence_v1 = rpc({ target_observation_id: uuid }, ({ db, me }, args) => {
  requireOperator(db, me, 'moderation.review');
  const { excerpt, resource_id: resourceId } = findObservation(db, args.target_observation_id);
  return excerpt === null ? { kind: 'reference', resourceId } : { kind: 'text', excerpt };
});

export const review_shadow_moderation_v1 = rpc(
  { target_observation_id: uuid, target_decision: oneOf('confirmed', 'dismissed'), target_reason: text },
  (ctx, { target_observation_id: id, target_decision: review_status, target_reason: reason }) => {
    const { db } = ctx;
    requireOperator(db, ctx.me, 'moderation.review');
    const about = { target: 'moderation_observation', targetId: id, reason };
    recordDecision(ctx, { ...about, action: `moderation.${review_status}` }, () => {
      const { review_status: before, author_id } = findObservation(db, id);
      if (before !== 'unreviewed') fail('STATE_CHANGED');
      if (author_id === ctx.me) fail('OWN_DECISION');
      db(shadow_moderation_observations).update({ id }, { review_status, reviewed_by: ctx.me });
    });
    return true;
  },
);

/** Whoever objected learns what came of it. */
export const resolve_shadow_moderation_appeal_v1 = rpc(
  { target_observation_id: uuid, target_outcome: oneOf('accepted', 'denied'), target_reason: text },
  (ctx, { target_observation_id: id, target_outcome: appeal_status, target_reason: reason }) => {
    const { db } = ctx;
    requireOperator(db, ctx.me, 'moderation.review');
    const about = { target: 'moderation_observation', targetId: id, reason };
    recordDecision(ctx, { ...about, action: `moderation.appeal.${appeal_status}` }, () => {
      const { appeal_status: before, author_id: recipient_id, reviewed_by } = findObservation(db, id);
      if (before !== 'open') fail('STATE_CHANGED');
      if (recipient_id === ctx.me || reviewed_by === ctx.me) fail('OWN_DECISION');
      const undone = appeal_status === 'accepted' ? ({ review_status: 'dismissed' } as const) : {};
      db(shadow_moderation_observations).update({ id }, { appeal_status, ...undone });
      tellOfObjection(db, recipient_id, id, appeal_status);
    });
    return true;
  },
);
