import { readFileSync } from 'node:fs';
import type { Services } from '../../core/module.ts';
import { time } from '../../core/schema.ts';
import { write_my_profile_cover_video } from '../../modules/people/coverVideos.ts';
import { founding_badges } from '../../modules/people/foundingBadges.ts';
import { legal_names } from '../../modules/people/legalNames.ts';
import { profile_privacy } from '../../modules/people/privacyTable.ts';
import { profile_badges } from '../../modules/people/profileBadges.ts';
import { follow_requests, user_blocks, user_follows } from '../../modules/people/relations.ts';
import { idOf, type PersonName, people } from '../people.ts';
import { scatter } from '../scatter.ts';
import { strangerAt } from '../strangers.ts';
import { asPerson } from './asPerson.ts';

/** The newest last. */
const badges: Partial<Record<PersonName, string[]>> = {
  elif: ['plan_plus', 'first_answers', 'six_months_on_air', 'helpful', 'founding_streamer'],
  anya: ['plan_pro', 'six_months_on_air', 'founding_streamer'],
  ines: ['six_months_on_air', 'good_host'],
  oskar: ['helpful', 'first_answers'],
  deniz: ['good_host', 'helpful'],
  kasia: ['league_place_1'],
  mira: ['plan_plus', 'founding_streamer'],
};
const plans = ['plan_plus', 'plan_pro'];

/** What people have won, who knows whom beyond their friends, and who keeps their door closed. */
export function addProfiles(services: Services, strangers: number): void {
  const { db } = services;
  for (const [person, codes] of Object.entries(badges)) {
    for (const [at, badge_code] of codes.entries()) {
      const awarded_at = time.parse(new Date(Date.now() - (codes.length - at) * 40 * 86_400_000));
      const id = plans.includes(badge_code) ? { id: badge_code } : {};
      db(profile_badges).insert({ user_id: idOf(person), badge_code, awarded_at, ...id });
      if (badge_code === 'founding_streamer') {
        db(founding_badges).insert({ badge_code: 'FOUNDING_STREAMER', subject_id: idOf(person) });
      }
    }
  }

  const next = scatter(7);
  for (const { id } of people) {
    const fame = 0.15 + next() / 2;
    for (let number = 0; number < strangers; number += 1) {
      const stranger = strangerAt(number).id;
      if (next() < fame) db(user_follows).insert({ follower_id: stranger, followed_id: id });
      if (next() < 0.06) db(user_follows).insert({ follower_id: id, followed_id: stranger });
    }
  }

  const film = readFileSync(new URL('../pictures/films/startrails.mp4', import.meta.url));
  write_my_profile_cover_video.run(asPerson(services, idOf('elif')), {
    expected_subject_id: idOf('elif'),
    expected_revision: 0,
    video_base64: film.toString('base64'),
  });
  db(legal_names).insert({ user_id: idOf('elif'), full_name: 'Elif Nur Kaya', is_shown: true });
  for (const person of ['yusuf', 'leyla']) {
    db(profile_privacy).update({ user_id: idOf(person) }, { profile_visibility: 'friends' });
  }
  db(follow_requests).insert({ requester_id: idOf('elif'), owner_id: idOf('yusuf') });
  db(follow_requests).insert({ requester_id: idOf('samir'), owner_id: idOf('yusuf') });
  db(user_blocks).insert({ blocker_id: idOf('elif'), blocked_id: strangerAt(50).id });
}
