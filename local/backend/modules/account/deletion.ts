import type { Database } from '../../core/database.ts';
import { fn } from '../../core/module.ts';
import { currentTime, fail, id, now, oneOf, table, time, uuid } from '../../core/schema.ts';
import { communities } from '../communities/communities.ts';
import { hasReauthenticated } from './reauthentication.ts';

/** One for each person: whether they want to leave for good, and when that happens. */
export const account_deletion_requests = table({
  id,
  user_id: uuid.refs('profiles', 'cascade').index,
  status: oneOf('pending_deletion', 'canceled'),
  requested_at: now,
  scheduled_deletion_at: time.null,
});

const thirtyDays = 30 * 86_400_000;

const latestOf = (db: Database, user_id: string) =>
  db(account_deletion_requests).page({ user_id }, { orderBy: 'requested_at', descending: true, limit: 1 })[0];

/** Everybody here has a password, so nobody needs the mail that confirms the wish of those who have none. */
export const accountDeletion = fn<{ action: 'status' | 'reauth' | 'cancel' }>(
  'account-deletion',
  ({ db, me, session }, { action }) => {
    const latest = latestOf(db, me);
    if (action === 'status') return { mode: 'reauth', status: latest && { ...latest, request_id: latest.id } };
    if (action === 'cancel') {
      if (latest?.status !== 'pending_deletion') fail('DELETION_NOT_REQUESTED');
      db(account_deletion_requests).update({ id: latest.id }, { status: 'canceled' });
      return { status: 'canceled' };
    }
    if (!hasReauthenticated(db, session)) fail('REAUTHENTICATION_REQUIRED', '42501');
    if (db(communities).has({ owner_id: me })) fail('OWNED_COMMUNITIES');
    const asked = db(account_deletion_requests).insert({
      user_id: me,
      status: 'pending_deletion',
      requested_at: currentTime(),
      scheduled_deletion_at: new Date(Date.now() + thirtyDays).toISOString(),
    });
    return { status: asked.status, requestId: asked.id, scheduledDeletionAt: asked.scheduled_deletion_at };
  },
);
