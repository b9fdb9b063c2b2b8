import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { formed, id, now, table, text, uuid } from '../../core/schema.ts';
import { community_live_screen_sessions, mayWatch, requireModeration, stopShare } from './shares.ts';

const reason = formed(/^.{3,500}$/s);

/** One from each viewer, for the platform's safety staff. */
export const community_live_share_reports = table(
  {
    id: id.beyond,
    session_id: uuid.refs('community_live_screen_sessions', 'cascade'),
    reporter_user_id: uuid.refs('profiles', 'cascade'),
    reason,
    created_at: now.beyond,
  },
  {
    unique: [['session_id', 'reporter_user_id']],
    insert({ session_id, reporter_user_id }, who, db): boolean {
      const share = db(community_live_screen_sessions).get(session_id);
      return reporter_user_id === who.uid && share !== undefined && mayWatch(db, share, who.uid);
    },
  },
);

/** What moderators have done about a stream, or ask the safety staff to do. */
export const live_moderation_cases = table({
  id,
  session_id: uuid.refs('community_live_screen_sessions', 'cascade'),
  opened_by: uuid.refs('profiles', 'cascade'),
  reason: text,
  created_at: now,
});

function note(db: Database, session_id: string, opened_by: string, reason: string): void {
  db(live_moderation_cases).insert({ session_id, opened_by, reason });
}

const request = { target_session_id: uuid, target_reason: text };

export const moderator_force_end_live_screen_session = rpc(
  request,
  ({ db, me }, { target_session_id, target_reason }) => {
    const share = requireModeration(db, target_session_id, me);
    note(db, share.id, me, target_reason);
    return stopShare(db, share, { reason: 'moderator' });
  },
);

export const moderator_remove_live_broadcaster = rpc(
  request,
  ({ db, me, mediaServer }, { target_session_id, target_reason }) => {
    const share = requireModeration(db, target_session_id, me);
    note(db, share.id, me, target_reason);
    mediaServer?.removeGuest(share.livekit_room_name, share.broadcaster_user_id);
    return stopShare(db, share, { reason: 'moderator' });
  },
);

export const moderator_open_live_moderation_case = rpc(
  { ...request, target_reason: reason },
  ({ db, me }, { target_session_id: session_id, target_reason }) => {
    requireModeration(db, session_id, me);
    note(db, session_id, me, target_reason);
    return true;
  },
);
