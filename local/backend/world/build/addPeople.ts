/*
 * Creates an account for each person, fills in the profile and presence, then adds pictures,
 * friendships and follows. Creating the account comes first because the user and profile rows are
 * only updated here, never inserted. Pictures and relations wait until the loop has gone through
 * everybody, so both sides of a relation have their accounts by then.
 */
import { users } from '../../core/accountTables.ts';
import type { Services } from '../../core/module.ts';
import { verification_badges } from '../../modules/people/badges.ts';
import { presence_sessions, publishPresence } from '../../modules/people/presence.ts';
import { profiles } from '../../modules/people/profiles.ts';
import { friendshipOf, friendships, user_follows } from '../../modules/people/relations.ts';
import { agreement } from '../../modules/people/termsAcceptance.ts';
import { drawPortrait } from '../art/portrait.ts';
import { idOf, type PersonName, people } from '../people.ts';
import { forever } from './forever.ts';
import { giveCover, giveFace } from './givePictures.ts';

/**
 * Each pair is listed once, in either order; friendshipOf makes the row from the two ids.
 */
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
/**
 * These have a direction: the first follows the second.
 */
const follows: [PersonName, PersonName][] = [
  ['elif', 'hugo'],
  ['elif', 'sofia'],
  ['kasia', 'elif'],
  ['samir', 'elif'],
  ['leyla', 'elif'],
  ['amara', 'elif'],
  ['noor', 'hugo'],
];

export async function addPeople(services: Services): Promise<void> {
  const { db, auth } = services;
  // The fields named here are kept out of person, which holds the rest of the plan for the
  // profile.
  for (const [index, { key, id, email, password, presence, ...person }] of people.entries()) {
    auth.create({ id, email, password, data: { username: person.handle, display_name: person.name, ...agreement } });
    if (person.verified) {
      const [badge_kind, label] = person.verified;
      db(verification_badges).insert({ subject_type: 'user', subject_id: id, badge_kind, label });
    }
    // Nobody came on the same day.
    const daysHere = 90 + ((index * 211) % 900);
    const created_at = new Date(Date.now() - daysHere * 86_400_000).toISOString();
    db(users).update({ id }, { created_at });
    db(profiles).update(
      { id },
      {
        created_at,
        status_text: person.says,
        bio: person.bio,
        location: person.location,
        timezone: person.timezone,
        preferred_language: person.language,
        tags: person.tags,
        onboarding_completed: true,
      },
    );
    // Whatever is added to the loop below this line is skipped for people without a presence.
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
  // People without a look leave a plain value in the list, which Promise.all accepts. All faces
  // are finished before the first cover is begun.
  await Promise.all(people.map(({ id, look }) => look && giveFace(services, id, drawPortrait(look))));
  await Promise.all(people.map(({ id, cover }) => cover && giveCover(services, id, cover)));
  for (const [one, other] of friends) db(friendships).insert(friendshipOf(idOf(one), idOf(other)));
  for (const [one, other] of follows) db(user_follows).insert({ follower_id: idOf(one), followed_id: idOf(other) });
}
