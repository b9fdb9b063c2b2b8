import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { text, uuid } from '../../core/schema.ts';
import { type Community, channels, communities, community_members, isMember } from '../communities/communities.ts';
import { findEventBySlug } from '../communities/eventAddresses.ts';
import { venueOf } from '../communities/eventNotices.ts';
import type { Event } from '../communities/events.ts';
import { findBySlug } from '../communities/founding.ts';
import { requireClip } from '../live/clips.ts';
import { excerptOf } from '../notifications/excerpt.ts';
import { findByHandle } from '../people/handles.ts';
import { profile_media } from '../people/media.ts';
import { privacyToward } from '../people/privacy.ts';
import { nameOf, profiles } from '../people/profiles.ts';
import { areApart, areFriends, hasBlocked, user_follows } from '../people/relations.ts';
import { attachments } from './attachments.ts';
import { isReadable, messages } from './messages.ts';

/** Addresses are `/@<handle>`, `/<community>` or `/c/<community>`, on whichever host. */
export const resolve_zuvan_link_preview_v1 = rpc({ raw_url: text }, ({ db, me }, { raw_url }) => {
  const [place = '', event = ''] = (URL.parse(raw_url)?.pathname ?? '').replace(/^\/(c\/)?/, '').split('/');
  if (place.startsWith('@')) return previewPerson(db, place.slice(1), me);
  const community = findBySlug(db, place);
  if (!community) return { classification: 'UNKNOWN' };
  const found = event && findEventBySlug(db, community.id, event, me);
  return found ? previewEvent(community, found) : previewCommunity(db, community, me);
});

function previewPerson(db: Database, username: string, viewer: string) {
  const profile = findByHandle(db, username);
  if (!profile) return { classification: 'UNKNOWN' };
  const { can_view_profile: isOpen, show_follows } = privacyToward(db, profile.id, viewer);
  return {
    classification: 'PROFILE',
    userId: profile.id,
    displayName: profile.display_name,
    handle: profile.username,
    avatarUrl: profile.avatar_url,
    accentColor: profile.accent_color,
    visibility: isOpen ? 'public' : 'private',
    shortTitle: isOpen ? profile.bio : null,
    followerCount: isOpen && show_follows ? db(user_follows).where({ followed_id: profile.id }).length : null,
    redirected: false,
  };
}

function previewEvent(community: Community, event: Event) {
  const isOver = Date.parse(event.ends_at ?? event.starts_at) < Date.now();
  const isLive = !isOver && Date.parse(event.starts_at) <= Date.now();
  const privacy = event.visibility === 'public' && community.visibility === 'public' ? 'public' : 'private';
  return {
    classification: 'EVENT',
    eventId: event.id,
    communityId: community.id,
    title: event.title,
    communityName: community.name,
    iconUrl: community.icon_url,
    visibility: privacy,
    privacyLabel: privacy,
    startsAt: event.starts_at,
    endsAt: event.ends_at,
    eventState: isOver ? 'ended' : isLive ? 'live' : 'upcoming',
    context: venueOf(event) || null,
    redirected: false,
  };
}

function previewCommunity(db: Database, community: Community, viewer: string) {
  const isIn = isMember(db, community.id, viewer);
  if (community.visibility === 'secret' && !isIn) return { classification: 'UNKNOWN' };
  const isOpen = isIn || community.visibility === 'public';
  const people = db(community_members)
    .where({ community_id: community.id })
    .map(member => db(profiles).need(member.user_id));
  const others = people.filter(({ id }) => id !== viewer && !areApart(db, id, viewer));
  const friends = others.filter(({ id }) => areFriends(db, id, viewer));
  const introduce = (those: typeof people) =>
    those.slice(0, 3).map(({ id: userId, display_name: displayName, avatar_url: avatarUrl }) => ({
      userId,
      displayName,
      avatarUrl,
    }));
  function findNextStep() {
    if (isIn) return 'go';
    if (!isOpen) return 'invite';
    return community.discovery_join_policy === 'request' ? 'request' : 'join';
  }
  return {
    classification: 'COMMUNITY',
    communityId: community.id,
    name: community.name,
    iconUrl: community.icon_url,
    visibility: community.visibility,
    privacyLabel: community.visibility === 'public' ? 'public' : 'private',
    description: isOpen ? community.description : null,
    memberCount: isOpen ? people.length : null,
    onlineCount: isOpen ? people.filter(person => person.status !== 'offline').length : null,
    mutuals: isOpen ? introduce(friends) : [],
    mutualCount: isOpen ? friends.length : 0,
    onlineMembers: isOpen ? introduce(others.filter(person => person.status !== 'offline')) : [],
    cta: findNextStep(),
    redirected: false,
  };
}

export const get_link_preview_profile_media_v1 = rpc(
  { target_user_id: uuid },
  ({ db, me }, { target_user_id: user_id }) => {
    const { can_view_profile, show_follows } = privacyToward(db, user_id, me);
    const pathOf = (kind: 'avatar' | 'cover') =>
      can_view_profile ? (db(profile_media).find({ user_id, kind })?.path ?? null) : null;
    const followerCount = show_follows ? db(user_follows).where({ followed_id: user_id }).length : null;
    return { avatarPath: pathOf('avatar'), coverPath: pathOf('cover'), followerCount };
  },
);

export const resolve_zuvan_post_link_v1 = rpc(
  { p_message: uuid, p_slug: text.null, p_community: uuid.null, p_channel: uuid.null },
  ({ db, me }, args) => {
    const message = db(messages).get(args.p_message);
    const isHidden = !message || !isReadable(db, message.id, me) || hasBlocked(db, me, message.author_id);
    if (isHidden) return { classification: 'UNAUTHORIZED' };
    if (message.deleted_at) return { classification: 'DELETED' };
    const community = db(communities).get(message.community_id);
    // Everybody can open it whom the community lets read without joining.
    const isPublic = community?.slug && !message.thread_id && isReadable(db, message.id, null);
    const { id: messageId, community_id: communityId, channel_id: channelId, author_id } = message;
    return {
      classification: 'POST',
      communityId,
      channelId,
      messageId,
      communityName: community?.name,
      channelName: db(channels).get(channelId)?.name,
      excerpt: excerptOf(message.body, 280),
      createdAt: message.created_at,
      authorName: nameOf(db, author_id),
      canonicalPath: isPublic ? `/c/${community.slug}/posts/${messageId}` : null,
      avatarPath: db(profile_media).find({ user_id: author_id, kind: 'avatar' })?.path ?? null,
      imagePath: db(attachments).find({ message_id: messageId, attachment_type: 'image' })?.storage_path ?? null,
    };
  },
);

export const resolve_zuvan_public_share_path_v1 = rpc({ p_kind: text, p_id: text }, ({ db, me }, { p_kind, p_id }) => {
  if (p_kind === 'clip') return `/clip/${requireClip(db, p_id, me).id}`;
  if (p_kind === 'profile') return `/@${db(profiles).get(p_id)?.username}`;
  const community = db(communities).find({ id: p_id, visibility: 'public' });
  return community?.slug ? `/c/${community.slug}` : null;
});
