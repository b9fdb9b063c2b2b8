import { beyond } from '../../core/beyond.ts';
import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { currentTime, fail, int, json, type Row, uuid } from '../../core/schema.ts';
import { addressOf, attachments } from '../chat/attachments.ts';
import { isReadable, messages, placeOf } from '../chat/messages.ts';
import { communities, communitiesOf, highestRoleOf, isMember } from '../communities/communities.ts';
import { excerptOf } from '../notifications/excerpt.ts';
import { privacyToward } from './privacy.ts';
import { seesCard } from './profileCards.ts';
import { profiles } from './profiles.ts';
import { user_follows } from './relations.ts';

const mostPhotos = 24;

/** A person as one viewer may see them: what is hidden from the viewer never leaves the backend. */
function domainOf({ db, me: viewer, storage }: Pick<Ctx, 'db' | 'me' | 'storage'>, user: string, limit: number) {
  const profile = db(profiles).get(user);
  const { profile_visibility: visibility, ...privacy } = privacyToward(db, user, viewer);
  if (!profile || !privacy.can_view_profile) return { can_view_profile: false };
  const roles = privacy.show_communities ? rolesToward(db, user, viewer) : [];
  const activities = seesCard(db, user, viewer, 'timeline') ? activityToward(db, user, viewer, limit) : [];
  const countFollows = (match: { followed_id: string } | { follower_id: string }) =>
    privacy.show_follows ? db(user_follows).where(match).length : 0;
  return {
    can_view_profile: true,
    profile: {
      ...profile,
      status: privacy.show_online_status ? profile.status : 'offline',
      status_text: privacy.show_online_status ? profile.status_text : null,
      location: privacy.show_location ? profile.location : null,
      timezone: privacy.show_timezone ? profile.timezone : null,
    },
    roles,
    activities,
    media: privacy.show_media ? photosToward(db, user, viewer).map(photo => describePhoto(storage, photo)) : [],
    stats: {
      communities: roles.length,
      roles: new Set(roles.map(role => role.role_name)).size,
      posts: activities.length,
      mentions: 0,
      reactions: 0,
      followers: countFollows({ followed_id: user }),
      following: countFollows({ follower_id: user }),
    },
    privacy: { visibility, ...privacy },
  };
}

/** One's place in the communities that the viewer may know of. */
function rolesToward(db: Database, user: string, viewer: string) {
  return communitiesOf(db, user).flatMap(community_id => {
    const isKnown = isMember(db, community_id, viewer) || db(communities).get(community_id)?.visibility === 'public';
    const highest = highestRoleOf(db, community_id, user);
    return isKnown && highest ? [{ community_id, role_name: highest.name }] : [];
  });
}

function activityToward(db: Database, author_id: string, viewer: string, limit: number) {
  return db(messages)
    .page(
      { author_id, thread_id: null, deleted_at: null },
      { orderBy: 'created_at', descending: true, limit, filter: message => isReadable(db, message.id, viewer) },
    )
    .map(message => {
      const { community_id, channel_id, message_id, context_label: title } = placeOf(db, message);
      const { id, created_at, body, reply_to_message_id } = message;
      const hasPicture = db(attachments).has({ message_id: id, attachment_type: 'image', scan_status: 'clean' });
      return {
        id,
        type: hasPicture ? 'media_share' : reply_to_message_id ? 'reply' : 'message_post',
        community_id,
        channel_id,
        message_id,
        title,
        preview: excerptOf(body),
        created_at,
      };
    });
}

/** The newest first, from where the viewer may read. */
const photosToward = (db: Database, uploader_id: string, viewer: string) =>
  db(attachments).page(
    { uploader_id, attachment_type: 'image', status: 'attached', scan_status: 'clean' },
    {
      orderBy: 'created_at',
      descending: true,
      limit: mostPhotos,
      filter: ({ message_id: id }) =>
        id !== null && db(messages).has({ id, deleted_at: null }) && isReadable(db, id, viewer),
    },
  );

const describePhoto = (storage: Ctx['storage'], photo: Row<typeof attachments>) => ({
  id: photo.id,
  ...beyond({ type: 'image' }),
  url: addressOf({ storage }, photo),
  created_at: photo.created_at,
});

export const get_profile_domain_v1 = rpc({ target_user_id: uuid, result_limit: int }, (ctx, args) =>
  domainOf(ctx, args.target_user_id, args.result_limit),
);

/** The columns that people change themselves, under the names that the patch has for them. */
const editable = {
  displayName: 'display_name',
  status: 'status',
  statusText: 'status_text',
  bio: 'bio',
  avatarUrl: 'avatar_url',
  coverUrl: 'cover_url',
  preferredLanguage: 'preferred_language',
  tags: 'tags',
  location: 'location',
  timezone: 'timezone',
  accentColor: 'accent_color',
} as const;

export const update_own_profile_domain = rpc(
  { profile_patch: json<Partial<Record<keyof typeof editable, unknown>>>() },
  (ctx, { profile_patch: patch }) => {
    const { db, me } = ctx;
    const names = Object.keys(patch) as (keyof typeof editable)[];
    if (names.some(name => !editable[name])) fail('PROFILE_PATCH_INVALID', '23514');
    const changes = Object.fromEntries(names.map(name => [editable[name], patch[name]]));
    // New pictures are uploaded: an address could lead anywhere.
    if (changes.avatar_url || changes.cover_url) fail('PROFILE_PATCH_INVALID', '23514');
    db(profiles).update({ id: me }, { ...changes, updated_at: currentTime() });
    return domainOf(ctx, me, 30);
  },
);
