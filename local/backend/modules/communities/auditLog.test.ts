import { expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { audit_log } from './auditLog.ts';
import { roles } from './communities.ts';

const world = openSmallWorld();

test('the log of a community tells who changed its settings, and who may do what in a channel', async () => {
  const target = { target_community_id: small.community };
  await call(world.ada, 'update_community_settings', {
    ...target,
    next_name: 'Small world',
    next_visibility: 'private',
    next_public_read_enabled: false,
    next_default_notification_level: 'mentions',
    next_type_settings: {},
    next_rules_enabled: false,
    next_rules_version: '1',
    next_rules: [],
  });
  await call(world.ada, 'set_community_permission_override', {
    ...target,
    target_scope_type: 'channel',
    target_scope_id: small.backRoom,
    target_permission: 'viewChannel',
    target_effect: 'allow',
    target_role_id: world.db(roles).find({ community_id: small.community, system_key: 'member' })!.id,
  });
  const written = world.db(audit_log).where({ actor_id: smallPeople.ada.id });
  expect(written.map(({ action_type, target_id }) => [action_type, target_id])).toEqual([
    ['community_update', small.community],
    ['channel_update', small.backRoom],
  ]);
});
