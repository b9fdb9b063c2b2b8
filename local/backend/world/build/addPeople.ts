import { readFileSync } from 'node:fs';
import type { Services } from '../../core/module.ts';
import { time } from '../../core/schema.ts';
import { verification_badges } from '../../modules/people/badges.ts';
import { presence_sessions, publishPresence } from '../../modules/people/presence.ts';
import { profiles } from '../../modules/people/profiles.ts';
import { friendshipOf, friendships, user_follows } from '../../modules/people/relations.ts';
import { drawPortrait } from '../art/portrait.ts';
import { idOf, type PersonName, people } from '../people.ts';
import { paint } from './paint.ts';

const friends: [PersonName, PersonName][] = [
  ['elif', 'mira'],
  ['elif', 'deniz'],
  ['elif', 'jonas'],
  ['elif', 'noor'],
  ['elif', 'anya'],
  ['elif', 'emre'],
  ['elif', 'oskar'],
  ['elif', 'tomas'],
  ['elif', 'kasia'],
  ['elif', 'hugo'],
  ['elif', 'lena'],
  ['elif', 'pavel'],
  ['elif', 'chloe'],
  ['mira', 'tomas'],
  ['mira', 'kasia'],
  ['anya', 'pavel'],
  ['emre', 'yusuf'],
  ['deniz', 'jonas'],
  ['deniz', 'lena'],
  ['sofia', 'lena'],
  ['noor', 'amara'],
  ['hugo', 'chloe'],
];
const follows: [PersonName, PersonName][] = [
  ['elif', 'hugo'],
  ['elif', 'sofia'],
  ['kasia', 'elif'],
  ['samir', 'elif'],
  ['leyla', 'elif'],
  ['amara', 'elif'],
  ['noor', 'hugo'],
];

/** Nobody at the keyboard, but around all the same. */
const forever = time.parse('2099-01-01T00:00:00Z');

export async function addPeople({ db, auth, storage }: Services): Promise<void> {
  for (const [index, { key, id, email, password, look, cover, presence, ...person }] of people.entries()) {
    auth.create({ id, email, password, data: { username: person.handle, display_name: person.name } });
    const path = `${key}.webp`;
    if (look) storage.put('avatars', path, (await paint(drawPortrait(look), 256, 256)).content, 'image/webp');
    const coverPath = `covers/${key}.webp`;
    if (cover) storage.put('avatars', coverPath, (await paintCover(cover)).content, 'image/webp');
    if (person.verified) {
      const badge = { subject_type: 'user', subject_id: id, badge_kind: 'identity', label: person.verified };
      db(verification_badges).insert(badge);
    }
    // Nobody came on the same day.
    const daysHere = 90 + ((index * 211) % 900);
    db(profiles).update(
      { id },
      {
        created_at: new Date(Date.now() - daysHere * 86_400_000).toISOString(),
        cover_url: cover ? storage.publicUrl('avatars', coverPath) : null,
        avatar_url: look ? storage.publicUrl('avatars', path) : null,
        status_text: person.says,
        bio: person.bio,
        location: person.location,
        timezone: person.timezone,
        preferred_language: person.language,
        tags: person.tags,
        onboarding_completed: true,
      },
    );
    if (!presence) continue;
    db(presence_sessions).insert({
      session_id: `demo ${key}`,
      user_id: id,
      status: presence,
      shared: true,
      expires_at: forever,
    });
    publishPresence(db, id);
  }
  for (const [one, other] of friends) db(friendships).insert(friendshipOf(idOf(one), idOf(other)));
  for (const [one, other] of follows) db(user_follows).insert({ follower_id: idOf(one), followed_id: idOf(other) });
}

const paintCover = (name: string) =>
  paint(readFileSync(new URL(`../pictures/photos/${name}.svg`, import.meta.url)), 640, 200);
