import { rpc } from '../../core/module.ts';
import { bool, currentTime, fail, oneOf, uuid } from '../../core/schema.ts';
import { noteAnswered, notify } from '../notifications/notifications.ts';
import { isOpenTo } from './privacy.ts';
import { nameOf, profiles } from './profiles.ts';
import { areApart, endFollow, follow_requests, user_follows } from './relations.ts';

const pageLength = 25;

/** Asking to see a profile that is closed to oneself, taking that back, and leaving again once let in. */
export const set_my_private_profile_follow_request = rpc(
  { target_user_id: uuid, action: oneOf('send', 'cancel', 'leave') },
  ({ db, me }, { target_user_id: owner_id, action }) => {
    if (action !== 'send') return endFollow(db, me, owner_id);
    if (areApart(db, me, owner_id)) fail('FOLLOW_BLOCKED', '42501');
    const request = { requester_id: me, owner_id };
    if (isOpenTo(db, owner_id, me) || db(follow_requests).has(request)) return false;
    db(follow_requests).insert(request);
    notify(db, {
      recipient_id: owner_id,
      actor_id: me,
      notification_type: 'follow_request',
      category: 'system',
      title: nameOf(db, me),
      preview: 'Asks to follow you.',
      context_kind: 'profile',
      context_label: 'Follow requests',
      deep_link: `zuvan://user/${me}`,
      source_event_id: `follow-request:${me}:${owner_id}:${currentTime()}`,
    });
    return true;
  },
);

/** Those who have waited longest come first. */
export const list_my_private_profile_follow_requests = rpc({ after_requester: uuid.null }, ({ db, me }, args) => {
  const waiting = db(follow_requests)
    .where({ owner_id: me, approved_at: null })
    .sort((one, other) => one.created_at.localeCompare(other.created_at));
  const last = waiting.findIndex(({ requester_id }) => requester_id === args.after_requester);
  return waiting.slice(last + 1, last + 1 + pageLength).map(({ requester_id: user_id }) => {
    const { display_name, username: handle } = db(profiles).need(user_id);
    return { user_id, display_name, handle };
  });
});

export const respond_my_private_profile_follow_request = rpc(
  { requester: uuid, approve: bool },
  ({ db, me }, { requester: requester_id, approve }) => {
    const request = { requester_id, owner_id: me, approved_at: null };
    noteAnswered(db, { recipient_id: me, actor_id: requester_id, notification_type: 'follow_request' });
    if (!approve) return db(follow_requests).delete(request).length > 0;
    if (!db(follow_requests).update(request, { approved_at: currentTime() }).length) return false;
    db(user_follows).upsert({ follower_id: requester_id, followed_id: me });
    notify(db, {
      recipient_id: requester_id,
      actor_id: me,
      notification_type: 'follow_request_approved',
      category: 'system',
      title: nameOf(db, me),
      preview: 'You can now follow along.',
      context_kind: 'profile',
      context_label: 'Follow requests',
      deep_link: `zuvan://user/${me}`,
      source_event_id: `follow-approved:${me}:${requester_id}:${currentTime()}`,
    });
    return true;
  },
);
