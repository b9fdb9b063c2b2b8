import type { Database } from '../../core/database.ts';
import { onNewUser } from '../../core/module.ts';
import { bool, list, now, oneOf, table, text, time, uuid } from '../../core/schema.ts';

export const presenceStatus = oneOf('online', 'idle', 'dnd', 'offline');

/** `status` and `status_text` hold what everybody may see: people who hide their presence are stored as offline. */
export const profiles = table(
  {
    id: uuid.pk,
    username: text.unique,
    display_name: text,
    avatar_url: text.null,
    cover_url: text.null,
    accent_color: text.null,
    status: presenceStatus.default('offline'),
    status_text: text.null,
    bio: text.null,
    location: text.null,
    timezone: text.null,
    preferred_language: text.null,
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
  { read: (_, who) => who.uid !== null, update: (profile, who) => profile.id === who.uid },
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

export function nameOf(db: Database, user: string): string {
  return db(profiles).get(user)?.display_name ?? 'Corvela member';
}
