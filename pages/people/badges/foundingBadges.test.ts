import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { communities } from '#local/backend/modules/communities/communities.ts';
import { founding_badges } from '#local/backend/modules/people/foundingBadges.ts';
import { profile_badges } from '#local/backend/modules/people/profileBadges.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createFoundingBadges } from './foundingBadges.ts';

const world = openSmallWorld();
const { ada, ben } = smallPeople;

test('all that appear together are looked up at once, and nobody learns what others keep to themselves', async () => {
  const { lookupFoundingBadge } = createFoundingBadges(sampleBackend(world.cem));
  const look = async () => {
    const found = await Promise.all([
      lookupFoundingBadge('FOUNDING_COMMUNITY', small.community),
      lookupFoundingBadge('FOUNDING_STREAMER', ada.id),
      lookupFoundingBadge('FOUNDING_COMMUNITY', ada.id),
      lookupFoundingBadge('FOUNDING_STREAMER', ben.id),
    ]);
    return found.map(answer => answer.ok && answer.data);
  };
  world.db(founding_badges).insert({ badge_code: 'FOUNDING_COMMUNITY', subject_id: small.community });
  world.db(founding_badges).insert({ badge_code: 'FOUNDING_STREAMER', subject_id: ada.id });
  world.db(profile_badges).insert({ user_id: ada.id, badge_code: 'founding_streamer' });
  expect(await look()).toEqual([true, true, false, false]);
  expect(world.countRequests('founding_badges')).toBe(1);

  world.db(profile_badges).update({ user_id: ada.id }, { visible: false });
  world.db(communities).update({ id: small.community }, { visibility: 'private' });
  expect(await look()).toEqual([false, false, false, false]);
});
