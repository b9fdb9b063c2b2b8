import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { communities } from '#local/backend/modules/communities/communities.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createOwnershipService } from './ownershipService.ts';

const world = openSmallWorld({ each: true });
const { ada, ben, cem } = smallPeople;
const of = (who: 'ada' | 'ben') => createOwnershipService(sampleBackend(world[who]));
const owner = () => world.db(communities).get(small.community)?.owner_id;
const transfer = { communityId: small.community, newOwnerId: ben.id, confirmation: ' Small world ', reason: 'Moving' };

test.each([
  ['ada', {}, 'ok'],
  ['ada', { confirmation: 'small world' }, 'OWNERSHIP_NAME_MISMATCH'],
  ['ada', { newOwnerId: cem.id }, 'MEMBER_UNAVAILABLE'],
  ['ben', {}, 'COMMUNITY_OWNER_REQUIRED'],
] as const)('%s hands the community over with %j: %s', async (who, changes, outcome) => {
  const answer = await of(who).transferOwnership({ ...transfer, ...changes });
  expect(answer.ok ? 'ok' : answer.error.code).toBe(outcome);
  expect(owner()).toBe(outcome === 'ok' ? ben.id : ada.id);
});

test('what was done counts, also when its answer got lost, and only that', async () => {
  const { deleteOwnedCommunity } = of('ada');
  const isDeleted = async () => (await deleteOwnedCommunity(small.community, ada.id)).ok;
  const bring = world.trouble.drop('rpc/delete_owned_community');
  expect([await isDeleted(), owner()]).toEqual([false, ada.id]);
  bring();
  const answer = world.trouble.loseReply('rpc/delete_owned_community');
  expect([await isDeleted(), owner()]).toEqual([true, undefined]);
  answer();
});

test('an answer that tells of nothing done is no success', async () => {
  for (const procedure of ['transfer_community_ownership', 'delete_owned_community']) {
    world.trouble.refuse(`rpc/${procedure}`, 200, []);
  }
  const { transferOwnership: handOver, deleteOwnedCommunity } = of('ada');
  expect(await handOver(transfer)).toMatchObject({ error: { code: 'OWNERSHIP_TRANSFER_FAILED' } });
  expect(await deleteOwnedCommunity(small.community, ada.id)).toMatchObject({
    error: { code: 'COMMUNITY_DELETE_FAILED' },
  });
});
