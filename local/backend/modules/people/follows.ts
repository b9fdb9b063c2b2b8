import { rpc } from '../../core/module.ts';
import { fail, uuid } from '../../core/schema.ts';
import { notify } from '../notifications/notifications.ts';
import { mayViewProfile } from './privacy.ts';
import { nameOf } from './profiles.ts';
import { areApart, endFollow, user_follows } from './relations.ts';

export const follow_user = rpc({ target_user_id: uuid }, ({ db, me }, { target_user_id: them }) => {
  if (areApart(db, me, them)) fail('FOLLOW_BLOCKED', '42501');
  if (them === me || !mayViewProfile(db, them, me)) fail('PROFILE_NOT_VISIBLE', '42501');
  if (db(user_follows).has({ follower_id: me, followed_id: them })) return;
  db(user_follows).insert({ follower_id: me, followed_id: them });
  notify(db, {
    recipient_id: them,
    actor_id: me,
    notification_type: 'follow',
    category: 'system',
    title: nameOf(db, me),
    preview: 'Started following you.',
    context_kind: 'profile',
    context_label: 'Friends',
    deep_link: `zuvan://user/${me}`,
    source_event_id: `social-follow:${me}:${them}`,
  });
});

export const unfollow_user = rpc({ target_user_id: uuid }, ({ db, me }, args) => {
  endFollow(db, me, args.target_user_id);
});
