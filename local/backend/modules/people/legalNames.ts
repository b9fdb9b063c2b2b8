import { rpc } from '../../core/module.ts';
import { bool, table, text, uuid } from '../../core/schema.ts';
import { mayViewProfile } from './privacy.ts';
import { touchProfile } from './profiles.ts';

/** Of those whose name the service has checked; nobody else can show one. */
export const legal_names = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  full_name: text,
  is_shown: bool.default(false),
});

export const get_profile_legal_full_name_v1 = rpc({ p_profile_id: uuid }, ({ db, me }, { p_profile_id: user }) => {
  const name = db(legal_names).get(user);
  return name?.is_shown && mayViewProfile(db, user, me) ? name.full_name : null;
});

export const get_my_legal_full_name_visibility_v1 = rpc({}, ({ db, me }) => db(legal_names).get(me)?.is_shown ?? null);

export const set_my_legal_full_name_visibility_v1 = rpc({ p_visible: bool }, ({ db, me: user_id }, args) => {
  const [name] = db(legal_names).update({ user_id }, { is_shown: args.p_visible });
  touchProfile(db, user_id);
  return name?.is_shown ?? null;
});
