import { rpc } from '../../core/module.ts';
import { currentTime, fail, json, list, text, uuid } from '../../core/schema.ts';
import { findByHandle } from '../people/handles.ts';
import { profiles } from '../people/profiles.ts';
import { user_follows } from '../people/relations.ts';

interface SetupProfile {
  displayName: string;
  username: string;
  statusText: string;
}

/** Nobody joins anything here, whatever code they bring: they read the community's rules first. */
export const complete_current_user_onboarding = rpc(
  {
    target_profile: json<SetupProfile>(),
    target_followed_user_ids: list(uuid),
    target_theme: text,
    target_start_choice: text,
    target_invite_code: text.null,
  },
  ({ db, me }, args) => {
    const { displayName: display_name, username, statusText: status_text } = args.target_profile;
    if (!display_name || display_name.length > 80) fail('ONBOARDING_DISPLAY_NAME_INVALID', '22023');
    if (!/^[a-z\d._-]{3,32}$/.test(username)) fail('ONBOARDING_USERNAME_INVALID', '22023');
    if (!['light', 'dark'].includes(args.target_theme)) fail('ONBOARDING_THEME_INVALID', '22023');
    const holder = findByHandle(db, username);
    if (holder && holder.id !== me) fail('ONBOARDING_USERNAME_TAKEN', '23505');
    for (const followed_id of args.target_followed_user_ids) {
      if (followed_id !== me && db(profiles).has({ id: followed_id })) {
        db(user_follows).upsert({ follower_id: me, followed_id });
      }
    }
    const completed_at = currentTime();
    const setup = { onboarding_completed: true, onboarding_completed_at: completed_at, updated_at: completed_at };
    db(profiles).update({ id: me }, { display_name, username, status_text, ...setup });
    const followed_user_ids = db(user_follows)
      .where({ follower_id: me })
      .map(({ followed_id }) => followed_id);
    return { completed: true, completed_at, followed_user_ids };
  },
);
