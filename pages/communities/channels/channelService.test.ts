import { expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { audit_log } from '#local/backend/modules/communities/auditLog.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small } from '#local/backend/world/smallWorld.ts';
import { createChannelService } from './channelService.ts';

const world = openSmallWorld();

const communityId = small.community;
const errorOf = (result: ServiceResult<unknown>) =>
  result.ok ? 'ok' : `${result.error.code}: ${result.error.message}`;

test('a channel is made, changed and deleted, and each step stands in the log', async () => {
  const service = createChannelService(sampleBackend(world.ada));
  const wish = {
    communityId,
    categoryId: 'local-category',
    name: ' Night  Owls ',
    topic: ' ',
    isPrivate: true,
    publicReadEnabled: true,
  };
  const channel = dataOf(await service.createChannel(wish));
  expect(channel).toMatchObject({
    name: 'night-owls',
    type: 'text',
    topic: null,
    categoryId: null,
    publicReadEnabled: false,
  });
  // Somebody else is quicker.
  world.db(channels).update({ id: channel.id }, { topic: 'At dawn', is_private: false });
  const changes = { channelId: channel.id, communityId, name: 'Early birds' };
  const kept = { type: 'text', topic: 'At dawn', isPrivate: false };
  expect(dataOf(await service.updateChannel(changes))).toMatchObject({ name: 'early-birds', ...kept });
  const deletion = { channelId: channel.id, communityId, channelName: 'early-birds' };
  expect(errorOf(await service.deleteChannel({ ...deletion, fallbackChannelId: null }))).toMatch(
    'LAST_CHANNEL_REQUIRED',
  );
  expect(dataOf(await service.deleteChannel({ ...deletion, fallbackChannelId: small.news }))).toEqual({
    deletedChannelId: channel.id,
    fallbackChannelId: small.general,
  });
  expect(world.db(channels).get(channel.id)).toBeUndefined();
  await vi.waitFor(() =>
    expect(
      world
        .db(audit_log)
        .where()
        .map(entry => entry.reason)
        .sort(),
    ).toEqual(['Created #night-owls', 'Deleted #early-birds', 'Updated #early-birds']),
  );
});

test.each([
  [{ name: '!?' }, 'VALIDATION_ERROR: Channel name is required.'],
  [{ topic: 'x'.repeat(301) }, 'VALIDATION_ERROR: Channel topic must be 300 characters or fewer.'],
  [{ communityId: ' ' }, 'VALIDATION_ERROR: Community ID is required.'],
  [{}, 'PERMISSION_DENIED: Could not create channel.'],
])('a member who wishes for a channel with %j', async (changes, error) => {
  const service = createChannelService(sampleBackend(world.ben));
  expect(errorOf(await service.createChannel({ communityId, name: 'owls', ...changes }))).toBe(error);
});

test('no two channels of a community have the same name', async () => {
  const service = createChannelService(sampleBackend(world.ada));
  const taken = 'CHANNEL_NAME_TAKEN: ';
  expect(errorOf(await service.createChannel({ communityId, name: 'General' }, [small.general]))).toContain(taken);
  const rename = { communityId, channelId: small.news };
  expect(errorOf(await service.updateChannel({ ...rename, name: 'general' }))).toContain(taken);
  expect(errorOf(await service.updateChannel({ ...rename, name: 'news', topic: 'Fresh' }))).toBe('ok');
});

test('a channel that was there is not taken for a new one of its name that nobody has answered', async () => {
  const mend = world.trouble.refuse('rpc/create_managed_text_channel', 503);
  const service = createChannelService(sampleBackend(world.ada));
  const answer = await service.createChannel({ communityId, name: 'General' }, [small.general]);
  mend();
  expect(errorOf(answer)).toContain('NETWORK');
});

test('says why a channel cannot be changed', async () => {
  const service = createChannelService(sampleBackend(world.ben));
  const answer = await service.updateChannel({ channelId: small.general, communityId, name: 'mine' });
  expect(errorOf(answer)).toBe('PERMISSION_DENIED: Could not update channel.');
});
