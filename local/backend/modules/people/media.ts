import type { Database } from '../../core/database.ts';
import { bucket, rpc } from '../../core/module.ts';
import { currentTime, fail, int, now, oneOf, table, text, uuid } from '../../core/schema.ts';
import { verificationOf } from './badges.ts';
import { mayViewProfile } from './privacy.ts';
import { profiles } from './profiles.ts';
import { areApart } from './relations.ts';

const kinds = oneOf('avatar', 'cover');
type Kind = 'avatar' | 'cover';

/** The picture and the cover of each person. After a removal the row stays, so that versions never fall. */
export const profile_media = table({
  user_id: uuid.pk.refs('profiles', 'cascade'),
  kind: kinds.pk,
  path: text.null,
  thumbnail_path: text.null,
  version: int.default(1),
  content_hash: text.null,
  updated_at: now,
});

/** Portraits of old, which rows name by their address. */
export const avatars = bucket('avatars', { public: true, types: ['image/webp'] });

/** Paths are `avatars/<person>/<file>` or `covers/…`, with `thumbnails/` before them for the small form. */
export const profileMedia = bucket('profile-media', {
  maxBytes: 4 * 1024 * 1024,
  // The application makes none that is larger than a cover.
  mostPixels: 1_600 * 500,
  types: ['image/webp'],
  read(path, who, db) {
    const { kind, owner } = partsOf(path);
    return kind !== undefined && who.uid !== null && mayViewPicture(db, owner, who.uid, kind);
  },
  write(path, who) {
    const { kind, owner } = partsOf(path);
    return kind !== undefined && owner === who.uid;
  },
  remove: (path, _, db) => !isNamed(db, path),
});

function partsOf(path: string): { kind?: Kind; owner: string } {
  const [, folder, owner = ''] = /^(?:thumbnails\/)?(avatars|covers)\/([\da-f-]{36})\/[\w-]+\.webp$/.exec(path) ?? [];
  return { owner, ...(folder && { kind: folder === 'avatars' ? 'avatar' : 'cover' }) };
}

function isNamed(db: Database, path: string): boolean {
  return db(profile_media)
    .where({ user_id: partsOf(path).owner })
    .some(slot => slot.path === path || slot.thumbnail_path === path);
}

/** Who hides their profile keeps name and picture where they write. */
function mayViewPicture(db: Database, owner: string, viewer: string, kind: Kind): boolean {
  return kind === 'avatar' ? !areApart(db, owner, viewer) : mayViewProfile(db, owner, viewer);
}

export const get_profile_media_v1 = rpc({ target_user_id: uuid }, ({ db, me }, { target_user_id: user_id }) => {
  const profile = db(profiles).get(user_id);
  if (!profile) return null;
  const { display_name, username, avatar_url, cover_url, updated_at } = profile;
  const can_view_avatar = mayViewPicture(db, user_id, me, 'avatar');
  const can_view_cover = mayViewPicture(db, user_id, me, 'cover');
  return {
    can_view: can_view_cover,
    can_view_avatar,
    can_view_cover,
    display_name,
    username,
    verification: can_view_cover ? verificationOf(db, user_id) : { status: 'none' },
    avatar: can_view_avatar ? slotOf(db, user_id, 'avatar', avatar_url) : null,
    cover: can_view_cover ? slotOf(db, user_id, 'cover', cover_url) : null,
    updated_at,
  };
});

function slotOf(db: Database, user_id: string, kind: Kind, legacy_url: string | null) {
  return { ...db(profile_media).find({ user_id, kind }), legacy_url };
}

/** Takes what somebody has uploaded as their picture, unless another window was quicker. */
export const commit_profile_media_v1 = rpc(
  {
    target_kind: kinds,
    target_path: text,
    target_thumbnail_path: text,
    target_content_hash: text,
    expected_version: int,
  },
  ({ db, me, storage }, args) => {
    const { target_kind: kind, target_path: path, target_thumbnail_path: thumbnail_path } = args;
    const isOwn = [path, thumbnail_path].every(file => {
      const { kind: kindOfFile, owner } = partsOf(file);
      return owner === me && kindOfFile === kind && storage.has(profileMedia.name, file);
    });
    if (!isOwn) fail('PROFILE_MEDIA_PATH_INVALID', '42501');
    const files = { path, thumbnail_path, content_hash: args.target_content_hash };
    return changeSlot(db, me, kind, args.expected_version, files);
  },
);

export const remove_profile_media_v1 = rpc({ target_kind: kinds, expected_version: int }, ({ db, me }, args) =>
  changeSlot(db, me, args.target_kind, args.expected_version, { path: null, thumbnail_path: null, content_hash: null }),
);

function changeSlot(
  db: Database,
  user_id: string,
  kind: Kind,
  expected_version: number,
  files: { path: string | null; thumbnail_path: string | null; content_hash: string | null },
) {
  const old = db(profile_media).find({ user_id, kind });
  if ((old?.version ?? 0) !== expected_version) fail('VERSION_CONFLICT', '40001');
  const version = expected_version + 1;
  const updated_at = currentTime();
  db(profile_media).upsert({ user_id, kind, ...files, version, updated_at });
  // Other windows hear of it by the person's row.
  db(profiles).update({ id: user_id }, { [kind === 'avatar' ? 'avatar_url' : 'cover_url']: null, updated_at });
  return { version, old_path: old?.path ?? null, old_thumbnail_path: old?.thumbnail_path ?? null };
}
