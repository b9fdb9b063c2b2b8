import { seed } from '../core/module.ts';
import { business_profiles } from '../modules/business/businesses.ts';
import { organization_members } from '../modules/business/teams.ts';
import { channels, roles } from '../modules/communities/communities.ts';
import { admit, foundCommunity } from '../modules/communities/founding.ts';
import { followNews } from '../modules/notifications/newsFollowers.ts';
import { operator_roles } from '../modules/operator/operators.ts';
import { profiles } from '../modules/people/profiles.ts';
import { agreement } from '../modules/people/termsAcceptance.ts';
import { password } from './people.ts';
import { steadyId } from './steadyId.ts';

const person = (name: string) => ({ id: steadyId(`small ${name}`), email: `${name}@corvela.test`, password });

/**
 * Ada owns the community and a business whose content Ben manages. Dora moderates the community and runs the service, Ben
 * is a member, Cem is none.
 */
export const smallPeople = { ada: person('ada'), ben: person('ben'), cem: person('cem'), dora: person('dora') };

export const small = {
  community: steadyId('small community'),
  general: steadyId('small general'),
  /** Only those who look after the community write here. */
  news: steadyId('small news'),
  /** Only those who look after its channels see it. */
  backRoom: steadyId('small back room'),
  business: steadyId('small business'),
};

/** The least that a test or a journey needs: four people, one public community and three channels, nothing said yet. */
export const smallWorld = seed(({ db, auth }) => {
  for (const [name, { id, email }] of Object.entries(smallPeople)) {
    const display_name = name.charAt(0).toUpperCase() + name.slice(1);
    auth.create({ id, email, password, data: { username: name, display_name, ...agreement } });
    db(profiles).update({ id }, { onboarding_completed: true });
  }
  const { ada, ben, dora } = smallPeople;
  db(operator_roles).insert({ user_id: dora.id, role_key: 'root_owner' });
  const community_id = small.community;
  foundCommunity(db, { id: community_id, owner_id: ada.id, name: 'Small world', slug: 'small-world' });
  admit(db, community_id, ben.id);
  admit(db, community_id, dora.id, db(roles).find({ community_id, system_key: 'moderator' })!.id);
  db(channels).insert({ id: small.general, community_id, name: 'general', position: 0 });
  db(channels).insert({ id: small.news, community_id, name: 'news', type: 'announcement', position: 1 });
  const isPrivate = { is_private: true, public_read_enabled: false };
  db(channels).insert({ id: small.backRoom, community_id, name: 'back-room', position: 2, ...isPrivate });
  followNews(db, { community_id });

  const organization_id = small.business;
  const address = { slug: 'small-kettles', display_name: 'Small Kettles' };
  db(business_profiles).insert({ organization_id, ...address, public_status: 'published' });
  db(organization_members).insert({ organization_id, user_id: ada.id, role: 'organization_owner' });
  db(organization_members).insert({ organization_id, user_id: ben.id, role: 'content_manager' });
});
