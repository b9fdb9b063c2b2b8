import type { Database } from '../../core/database.ts';
import { bucket, rpc } from '../../core/module.ts';
import { int, now, oneOf, table, text, uuid } from '../../core/schema.ts';
import { mayViewProfile } from './privacy.ts';
import { profiles } from './profiles.ts';

/** The picture and the cover of each person. */
export const profile_media = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  kind: oneOf('avatar', 'cover').pk,
  path: text,
  thumbnail_path: text.null,
  version: int.default(1),
  content_hash: text.null,
  updated_at: now,
});

/** Portraits that rows name by their address. */
export const avatars = bucket('avatars', { public: true, types: ['image/webp'] });

/** Paths are `avatars/<person>/<file>` or `covers/…`, with `thumbnails/` before them for the small form. */
export const profileMedia = bucket('profile-media', {
  maxBytes: 8 * 1024 * 1024,
  types: ['image/webp', 'image/png', 'image/jpeg'],
  read: (path, who, db) => who.uid !== null && mayViewProfile(db, ownerOf(path), who.uid),
  write: (path, who) => ownerOf(path) === who.uid,
});
function ownerOf(path: string): string {
  return path.replace(/^thumbnails\//, '').split('/')[1] ?? '';
}

export const get_profile_media_v1 = rpc({ target_user_id: uuid }, ({ db, me }, { target_user_id: user_id }) => {
  const profile = db(profiles).get(user_id);
  if (!profile) return null;
  const can_view = mayViewProfile(db, user_id, me);
  const { display_name, username, avatar_url, cover_url, updated_at } = profile;
  const avatar = can_view ? slotOf(db, user_id, 'avatar', avatar_url) : null;
  const cover = can_view ? slotOf(db, user_id, 'cover', cover_url) : null;
  return { can_view, display_name, username, verification: { status: 'none' }, avatar, cover, updated_at };
});

function slotOf(db: Database, user_id: string, kind: 'avatar' | 'cover', legacy_url: string | null) {
  return db(profile_media).find({ user_id, kind }) ?? { legacy_url };
}
