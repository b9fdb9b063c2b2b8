import { expect, test, vi } from 'vitest';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small } from '#local/backend/world/smallWorld.ts';
import { createVerifiedCommunityService } from './verifiedCommunityService.ts';

const world = openSmallWorld();
const requestId = crypto.randomUUID();

test.each([
  ['this very choice', true, {}],
  [
    'a choice from before, after which somebody chose again',
    true,
    { replayed: true, bindingVersion: 7, community: null },
  ],
  ['another request', false, { requestId: crypto.randomUUID() }],
  ['another choice than the next', false, { bindingVersion: 4 }],
  ['another community', false, { community: crypto.randomUUID() }],
  ['a choice from before that was never made', false, { replayed: true, bindingVersion: 2 }],
])('a receipt for %s confirms the chosen community: %s', async (_, isWanted, changes) => {
  const { community: id, ...rest } = { community: small.community as string | null, ...changes };
  const community = { id, name: 'Small world', kind: 'text' };
  const binding = id && { community, membership: 'owner', action: 'open' };
  const context = { schemaVersion: 1, organizationId: small.business, binding };
  const data = { bindingVersion: 3, requestId, replayed: false, context, ...rest };
  vi.spyOn(world.ada, 'rpc').mockReturnValue({ setHeader: async () => ({ data, error: null }) } as never);
  const service = createVerifiedCommunityService({ getClient: () => world.ada });
  const answer = await service.setBinding(small.business, { communityId: small.community, version: 2 }, requestId);
  expect(answer).toMatchObject(isWanted ? { ok: true } : { error: { code: 'INVALID_RESPONSE' } });
});
