import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { audit_log } from '#local/backend/modules/communities/auditLog.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createChannelWebhookService } from './channelWebhookService.ts';

const world = openSmallWorld();

test('another service writes into a channel until its webhook is revoked, and nobody sees the token again', async () => {
  const { create, list, revoke } = createChannelWebhookService(sampleBackend(world.ada));
  const { webhook, address, token } = dataOf(await create(small.community, small.general, ' Build news '));
  expect(webhook).toMatchObject({ name: 'Build news', channelId: small.general, isRevoked: false });
  const send = async (content: string, key = token) => {
    const headers = { Authorization: `Bearer ${key}` };
    const { error } = await world.nobody.functions.invoke(address.split('/').at(-1)!, { body: { content }, headers });
    return error ? error.context.status : 200;
  };
  expect(await send('All green')).toBe(200);
  expect(await send('All green', 'guessed')).toBe(401);
  expect(await send('')).toBe(400);
  const { data: said } = await world.ben.from('messages').select('body, webhook_name').eq('webhook_id', webhook.id);
  expect(said).toEqual([{ body: 'All green', webhook_name: 'Build news' }]);

  expect(dataOf(await revoke(webhook.id))).toMatchObject({ isRevoked: true });
  expect(await send('Still here')).toBe(401);
  expect(dataOf(await list(small.community))).toMatchObject([{ id: webhook.id, isRevoked: true }]);
  expect((await world.ada.from('webhooks').select('token_hash')).data).toEqual([{ token_hash: null }]);
  const written = world.db(audit_log).where({ actor_id: smallPeople.ada.id });
  expect(written.map(({ action_type }) => action_type)).toEqual(['webhook_create', 'webhook_revoke']);
});

test('members neither make webhooks nor see them', async () => {
  const ben = createChannelWebhookService(sampleBackend(world.ben));
  expect(await ben.create(small.community, small.general, 'Mine')).toMatchObject({
    error: { code: 'PERMISSION_DENIED' },
  });
  expect(await ben.list(small.community)).toEqual({ ok: true, data: [] });
});
