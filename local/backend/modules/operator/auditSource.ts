import { operator_audit } from './operators.ts';
import type { ReadSource } from './readSource.ts';

const day = 86_400_000;

export const auditSource: ReadSource = {
  permission: 'audit.read',
  items: db =>
    db(operator_audit)
      .where({})
      .map(({ id, action_type: label, target_type: detail, result: status, created_at: createdAt }) => ({
        id,
        label,
        detail,
        status,
        createdAt,
      })),
  count(db) {
    const since = Date.now() - day;
    const all = db(operator_audit).where({});
    return { total: all.length, events24h: all.filter(({ created_at }) => Date.parse(created_at) > since).length };
  },
  describe(db, _, id) {
    const event = db(operator_audit).get(id);
    return (
      event && {
        kind: 'audit_metadata',
        id,
        actorId: event.actor_id,
        actionType: event.action_type,
        targetType: event.target_type,
        targetId: event.target_id,
        result: event.result,
        createdAt: event.created_at,
        correlationId: event.correlation_id,
      }
    );
  },
};
