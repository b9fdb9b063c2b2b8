import { id, now, oneOf, table, text, time, uuid } from '../../core/schema.ts';
import type { ReadSource } from './readSource.ts';

/** Files that operators have asked for; each sees their own. */
export const operator_exports = table({
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  module: text,
  format: oneOf('csv', 'json'),
  status: oneOf('queued', 'running', 'completed', 'failed', 'cancelled', 'expired').default('queued'),
  created_at: now,
  completed_at: time.null,
  expires_at: time.null,
});

export const exportSource: ReadSource = {
  permission: 'exports.read',
  items: (db, user_id) =>
    db(operator_exports)
      .where({ user_id })
      .map(({ id, module: label, format: detail, status, created_at: createdAt }) => ({
        id,
        label,
        detail,
        status,
        createdAt,
      })),
  count: (db, user_id) => ({ total: db(operator_exports).where({ user_id }).length }),
  describe(db, user_id, id) {
    const job = db(operator_exports).find({ id, user_id });
    return (
      job && {
        kind: 'export_metadata',
        id,
        module: job.module,
        format: job.format,
        status: job.status,
        createdAt: job.created_at,
        completedAt: job.completed_at,
        expiresAt: job.expires_at,
      }
    );
  },
};
