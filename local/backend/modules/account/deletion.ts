import { users } from '../../core/accountTables.ts';
import type { Database } from '../../core/database.ts';
import { fn, rpc } from '../../core/module.ts';
import { currentTime, fail, id, now, oneOf, table, time, uuid } from '../../core/schema.ts';
import { communities } from '../communities/communities.ts';
import { showPage } from './providerPages.ts';
import { hasReauthenticated } from './reauthentication.ts';

/** One for each person: whether they want to leave for good, and when that happens. */
export const account_deletion_requests = table({
  id,
  user_id: uuid.refs('profiles', 'cascade').index,
  status: oneOf('email_pending', 'pending_deletion', 'canceled'),
  requested_at: now,
  /** Unknown until the wish is confirmed. */
  scheduled_deletion_at: time.null,
});

const thirtyDays = 30 * 86_400_000;

const latestOf = (db: Database, user_id: string) =>
  db(account_deletion_requests).page({ user_id }, { orderBy: 'requested_at', descending: true, limit: 1 })[0];

const inThirtyDays = () => new Date(Date.now() + thirtyDays).toISOString();

const statusOf = (db: Database, user_id: string) => {
  const latest = latestOf(db, user_id);
  return latest && { ...latest, request_id: latest.id };
};

export const get_current_user_account_deletion_status = rpc({}, ({ db, me }) => {
  const status = statusOf(db, me);
  return status ? [status] : [];
});

/** People confirm the wish with their password ("reauth"), or by a link in a mail if they have none. */
export const accountDeletion = fn<{ action: 'status' | 'request' | 'reauth' | 'cancel' }>(
  'account-deletion',
  ({ db, me, session, auth, headers }, { action }) => {
    const latest = latestOf(db, me);
    if (action === 'status') {
      const mode = db(users).get(me)?.password_hash ? 'reauth' : 'email';
      return { mode, status: statusOf(db, me) };
    }
    if (action === 'cancel') {
      if (!latest || latest.status === 'canceled') fail('DELETION_NOT_REQUESTED');
      db(account_deletion_requests).update({ id: latest.id }, { status: 'canceled' });
      return { status: 'canceled' };
    }
    const isConfirmed = action === 'reauth';
    if (isConfirmed && !hasReauthenticated(db, session)) fail('REAUTHENTICATION_REQUIRED', '42501');
    if (db(communities).has({ owner_id: me })) fail('OWNED_COMMUNITIES');
    const { id, status, scheduled_deletion_at } = db(account_deletion_requests).insert({
      user_id: me,
      status: isConfirmed ? 'pending_deletion' : 'email_pending',
      requested_at: currentTime(),
      scheduled_deletion_at: isConfirmed ? inThirtyDays() : null,
    });
    const page = `http://${headers.host}/functions/v1/account-deletion-finalize?request=${id}`;
    if (!isConfirmed) auth.sendLink(me, 'Confirm that your account is to be deleted', page);
    return { status, requestId: id, scheduledDeletionAt: scheduled_deletion_at };
  },
);

/** Where the link in that mail leads. */
export const accountDeletionFinalize = fn('account-deletion-finalize', ({ db }, _, request) => {
  const id = new URL(request.url).searchParams.get('request') ?? '';
  const change = { status: 'pending_deletion', scheduled_deletion_at: inThirtyDays() } as const;
  const [confirmed] = db(account_deletion_requests).update({ id, status: 'email_pending' }, change);
  if (!confirmed) return showPage('This link no longer holds', '<p>Ask for another one in the settings.</p>');
  return showPage(
    'Your account is going to be deleted',
    '<p>You can still keep it for thirty days, in the settings.</p>',
  );
});
