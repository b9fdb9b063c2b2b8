import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { onNewUser, rpc } from '../../core/module.ts';
import { bool, fail, uuid } from '../../core/schema.ts';
import { audience, profile_privacy, profileParts, visibility } from './privacyTable.ts';
import { profiles, touchProfile } from './profiles.ts';
import { areApart, areFriends, isLetIn, sharedCommunities } from './relations.ts';

type Part = keyof typeof profileParts;
const partNames = Object.keys(profileParts) as Part[];

export const privacyOfNewAccount = onNewUser(({ db }, { id }) => {
  db(profile_privacy).insert({ user_id: id });
});

function settingsOf(db: Database, user_id: string) {
  return db(profile_privacy).get(user_id) ?? fail('PROFILE_NOT_FOUND');
}

/** What the settings alone say. */
export function isOpenTo(db: Database, user: string, viewer: string): boolean {
  if (user === viewer) return true;
  if (areApart(db, user, viewer)) return false;
  const { profile_visibility } = settingsOf(db, user);
  if (profile_visibility === 'everyone' || areFriends(db, user, viewer)) return true;
  return profile_visibility === 'shared_communities' && sharedCommunities(db, user, viewer).length > 0;
}

export const mayViewProfile = (db: Database, user: string, viewer: string): boolean =>
  isOpenTo(db, user, viewer) || (isLetIn(db, viewer, user) && !areApart(db, user, viewer));

/** The settings as they come out for one viewer: a part is true only where this person may see it. */
export function privacyToward(db: Database, user: string, viewer: string) {
  const settings = settingsOf(db, user);
  const can_view_profile = mayViewProfile(db, user, viewer);
  const visible = partNames.map(part => [part, can_view_profile && (settings[part] || user === viewer)]);
  return {
    profile_visibility: settings.profile_visibility,
    can_view_profile,
    ...(Object.fromEntries(visible) as Record<Part, boolean>),
  };
}

export const get_profile_privacy_projection_v3 = rpc(
  { target_user_id: uuid },
  ({ db, me }, { target_user_id: user }) => {
    const privacy = privacyToward(db, user, me);
    const profile = db(profiles).get(user);
    if (!profile) return [];
    const location = privacy.show_location ? profile.location : null;
    return [{ ...privacy, location, timezone: privacy.show_timezone ? profile.timezone : null }];
  },
);

export const get_own_profile_privacy_v3 = rpc({}, ({ db, me }) => [settingsOf(db, me)]);

export const update_profile_privacy_v3 = rpc(
  {
    next_visibility: visibility,
    ...(Object.fromEntries(partNames.map(part => [`next_${part}`, bool])) as Record<`next_${Part}`, typeof bool>),
  },
  ({ db, me }, { next_visibility, ...next }) => {
    const settings = Object.fromEntries(partNames.map(part => [part, next[`next_${part}`]]));
    db(profile_privacy).update({ user_id: me }, { profile_visibility: next_visibility, ...settings });
    touchProfile(db, me);
    return true;
  },
);

export const get_direct_message_privacy = rpc({}, ({ db, me }) => settingsOf(db, me).direct_messages);
export const update_direct_message_privacy = rpc({ next_privacy: audience }, ({ db, me }, args) => {
  db(profile_privacy).update({ user_id: me }, { direct_messages: args.next_privacy });
  return true;
});

export const sharesReadReceipts = (db: Database, user: string): boolean => settingsOf(db, user).share_read_receipts;
// Without them nobody chooses whether others learn what they have read.
export const get_my_read_receipt_sharing = beyond(rpc({}, ({ db, me }) => sharesReadReceipts(db, me)));
// Without them nobody chooses whether others learn what they have read.
export const set_my_read_receipt_sharing = beyond(
  rpc({ enabled: bool }, ({ db, me }, { enabled }) => {
    db(profile_privacy).update({ user_id: me }, { share_read_receipts: enabled });
    return enabled;
  }),
);

/** Outside, the stored wish counts only as long as the profile is open to everyone. */
export const get_my_profile_search_indexing_v1 = rpc({}, ({ db, me }) => settingsOf(db, me).search_indexing);
export const set_my_profile_search_indexing_v1 = rpc({ enabled: bool }, ({ db, me }, { enabled }) => {
  if (enabled && settingsOf(db, me).profile_visibility !== 'everyone') fail('PROFILE_NOT_PUBLIC', '42501');
  db(profile_privacy).update({ user_id: me }, { search_indexing: enabled });
  return enabled;
});

export function acceptsDirectMessagesFrom(db: Database, user: string, sender: string): boolean {
  if (areApart(db, user, sender)) return false;
  const { direct_messages: wanted } = settingsOf(db, user);
  return wanted === 'everyone' || (wanted === 'friends' && areFriends(db, user, sender));
}
