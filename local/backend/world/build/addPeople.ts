import type { Services } from '../../core/module.ts';
import { time } from '../../core/schema.ts';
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
  ['elif', 'amara'],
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
  for (const { key, id, email, password, look, presence, ...person } of people) {
    auth.create({ id, email, password, data: { username: person.handle, display_name: person.name } });
    const path = `${key}.webp`;
    if (look) storage.put('avatars', path, (await paint(drawPortrait(look), 256, 256)).content, 'image/webp');
    db(profiles).update(
      { id },
      {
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
