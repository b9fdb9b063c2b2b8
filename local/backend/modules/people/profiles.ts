import type { Database } from '../../core/database.ts';
import { onNewUser } from '../../core/module.ts';
import { bool, currentTime, formed, list, now, oneOf, table, text, time, uuid } from '../../core/schema.ts';
import { profile_privacy } from './privacyTable.ts';
import { areApart, hasBlocked, sharedCommunities } from './relations.ts';

export const presenceStatus = oneOf('online', 'idle', 'dnd', 'offline');

const picture = formed(/^https?:\/\/\S{1,2000}$/).null;
const upTo = (length: number) => formed(new RegExp(`^.{0,${length}}$`, 'su')).null;

/** Procedures give others what their owner's privacy allows of these. */
const ownColumns = [
  'bio',
  'location',
  'timezone',
  'preferred_language',
  'tags',
  'friend_request_privacy',
  'onboarding_completed',
  'onboarding_completed_at',
  'accepted_terms_version',
  'accepted_privacy_version',
  'terms_accepted_at',
  'privacy_accepted_at',
] as const;
/** What people who have fallen out don't learn of each other either. */
const alsoHiddenAfterBlock = ['status', 'status_text', 'avatar_url', 'cover_url'] as const;
const changedByProcedures = [
  'username',
  'status',
  'accepted_terms_version',
  'accepted_privacy_version',
  'terms_accepted_at',
  'privacy_accepted_at',
  'created_at',
  'onboarding_completed',
  'onboarding_completed_at',
] as const;

/** What they have written under their name says that they are there. */
const hidesPresence = (db: Database, user: string) => db(profile_privacy).get(user)?.show_online_status === false;

/** `status` holds what everybody may see: people who hide their presence are stored as offline. */
export const profiles = table(
  {
    id: uuid.pk,
    // Without capitals, so that nobody is called like somebody else in other letters.
    username: formed(/^[a-z\d._-]{1,80}$/).unique,
    display_name: formed(/^\S(.{0,78}\S)?$/su),
    avatar_url: picture,
    cover_url: picture,
    accent_color: formed(/^#[\da-f]{6}$/i).null,
    status: presenceStatus.default('offline'),
    status_text: upTo(120),
    bio: upTo(500),
    location: upTo(120),
    timezone: upTo(80),
    preferred_language: upTo(48),
    tags: list(text).default(() => []),
    friend_request_privacy: oneOf('everyone', 'community_members', 'friends_of_friends', 'nobody').default('everyone'),
    onboarding_completed: bool.default(false),
    onboarding_completed_at: time.null,
    accepted_terms_version: text.null,
    accepted_privacy_version: text.null,
    terms_accepted_at: time.null,
    privacy_accepted_at: time.null,
    created_at: now,
    updated_at: now,
  },
  {
    // Blocked people keep a name where both write, and for whoever wants to let them in again.
    read: ({ id }, { uid }, db): boolean =>
      uid !== null && (!areApart(db, id, uid) || hasBlocked(db, uid, id) || sharedCommunities(db, id, uid).length > 0),
    update: (profile, who, db): boolean => {
      const stored = db(profiles).get(profile.id);
      const isKept = (column: keyof typeof profile) => stored?.[column] === profile[column];
      // A picture from elsewhere would have its readers' computers ask there.
      const isOwnPicture = (column: 'avatar_url' | 'cover_url') => profile[column] === null || isKept(column);
      const hasOwnPictures = isOwnPicture('avatar_url') && isOwnPicture('cover_url');
      return profile.id === who.uid && hasOwnPictures && changedByProcedures.every(isKept);
    },
    hidden: ({ id }, { uid }, db) => {
      if (id === uid) return [];
      if (uid !== null && areApart(db, id, uid)) return [...ownColumns, ...alsoHiddenAfterBlock];
      return hidesPresence(db, id) ? [...ownColumns, 'status_text'] : ownColumns;
    },
  },
);

/** An account may bring its `username` and `display_name`; else both come from its address. */
export const profileOfNewAccount = onNewUser(({ db }, { id, email, user_metadata }) => {
  const local = email
    .replace(/@.*/, '')
    .toLowerCase()
    .replace(/[^a-z0-9._]/g, '');
  const username = String(user_metadata.username ?? '') || `${local}.${id.slice(0, 4)}`;
  const display_name = String(user_metadata.display_name ?? '') || username;
  const language = user_metadata.preferred_language;
  db(profiles).insert({ id, username, display_name, preferred_language: language ? String(language) : null });
});

/** For procedures, which read more than the table shows: people who have fallen out don't see each other's presence. */
export function profileToward(db: Database, user: string, viewer: string) {
  const profile = db(profiles).get(user);
  if (!profile || user === viewer) return profile;
  if (!areApart(db, user, viewer)) return hidesPresence(db, user) ? { ...profile, status_text: null } : profile;
  return { ...profile, status: 'offline' as const, status_text: null, avatar_url: null, cover_url: null };
}

/** Windows that show somebody look again when their row changes, also after a change that stands elsewhere. */
export function touchProfile(db: Database, id: string): void {
  db(profiles).update({ id }, { updated_at: currentTime() });
}

export function nameOf(db: Database, user: string): string {
  return db(profiles).get(user)?.display_name ?? 'Corvela member';
}
