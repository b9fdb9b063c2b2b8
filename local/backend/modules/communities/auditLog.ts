import { rpc } from '../../core/module.ts';
import { fail, id, now, oneOf, table, text, uuid } from '../../core/schema.ts';
import { isMember, may } from './communities.ts';

export const audit_log = table(
  {
    id,
    community_id: uuid.refs('communities', 'cascade'),
    actor_id: uuid.null.refs('profiles', 'set null'),
    actor_kind: oneOf('user', 'system').default('user'),
    action_type: text,
    target_type: text,
    target_id: text.null,
    reason: text.null,
    created_at: now,
  },
  { read: (entry, who, db) => may(db, who.uid, 'viewAuditLog', entry) },
);

/** Clients write down what they did; the actor is always the caller. */
export const append_community_audit_log = rpc(
  {
    target_community_id: uuid,
    event_action_type: text,
    event_target_type: text,
    event_target_id: text.null,
    event_reason: text.null,
  },
  ({ db, me }, { target_community_id: community_id, ...args }) => {
    if (!isMember(db, community_id, me)) fail('PERMISSION_DENIED', '42501');
    const entry = db(audit_log).insert({
      community_id,
      actor_id: me,
      action_type: args.event_action_type,
      target_type: args.event_target_type.slice(0, 80),
      target_id: args.event_target_id,
      reason: args.event_reason?.slice(0, 500),
    });
    return entry.id;
  },
);
