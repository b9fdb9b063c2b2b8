import { beforeAll, expect, test } from 'vitest';
import { openSmallWorld } from '../../world/openSmallWorld.ts';
import { small, smallPeople } from '../../world/smallWorld.ts';
import { call } from '../../world/startSmallWorld.ts';
import { notifications } from '../notifications/notifications.ts';
import { audit_log } from './auditLog.ts';
import { membership, type Role, roles } from './communities.ts';

const world = openSmallWorld();
const role: Record<string, Role> = {};
const community = { target_community_id: small.community, change_reason: null };

/** Dora, at level 50, may manage roles but holds less than an admin. */
beforeAll(() => {
  for (const found of world.db(roles).where({ community_id: small.community })) role[found.name] = found;
  const permissions = { ...role.Moderator!.permissions, manageRoles: true };
  world.db(roles).update({ id: role.Moderator!.id }, { permissions });
});

const draft = (changes: object) => ({
  ...community,
  target_name: 'Gardener',
  target_color: '#15663d',
  target_icon: null,
  target_level: 20,
  target_permissions: { sendMessages: true },
  ...changes,
});

test.each<['ada' | 'ben' | 'dora', object, string]>([
  ['ada', { target_level: 99, target_permissions: { manageCommunity: true } }, 'Gardener'],
  ['ada', { target_level: 100 }, 'SYSTEM_ROLE_MUTATION_FORBIDDEN'],
  ['ada', { target_name: ' Admin ' }, 'SYSTEM_ROLE_MUTATION_FORBIDDEN'],
  ['ada', { target_color: 'green' }, 'ROLE_INVALID'],
  ['dora', { target_level: 49 }, 'Gardener'],
  ['dora', { target_level: 50 }, 'ROLE_HIERARCHY_DENIED'],
  ['dora', { target_permissions: { manageCommunity: true } }, 'PERMISSION_DELEGATION_DENIED'],
  ['ben', {}, 'PERMISSION_DENIED'],
])('%s creates a role with %j: %s', async (who, changes, expected) => {
  const created = await call(world[who], 'create_community_role', draft(changes));
  expect(Array.isArray(created) ? created[0].name : created).toBe(expected);
});

test.each<['ada' | 'dora', 'ada' | 'ben' | 'dora', string[], unknown]>([
  ['dora', 'dora', ['Member'], 'SELF_ROLE_CHANGE_FORBIDDEN'],
  ['dora', 'ada', ['Member'], 'OWNER_ROLE_TRANSFER_REQUIRED'],
  ['dora', 'ben', ['Admin'], 'ROLE_HIERARCHY_DENIED'],
  ['ada', 'ben', ['Owner'], 'OWNER_ROLE_TRANSFER_REQUIRED'],
  ['ada', 'ben', [], 'ROLE_ASSIGNMENT_INVALID'],
  ['ada', 'ben', ['Member', 'Moderator'], 'Moderator'],
])('%s gives %s the roles %j: %s', async (who, whom, names, expected) => {
  const member = membership(world.db, small.community, smallPeople[whom].id)!;
  const target_role_ids = names.map(name => role[name]!.id);
  const given = { ...community, target_member_id: member.id, target_role_ids };
  const answer = await call(world[who], 'set_community_member_roles', given);
  const primary = Array.isArray(answer) && world.db(roles).get(answer[0].primary_role_id)?.name;
  expect(primary || answer).toBe(expected);
});

test('whoever comes to look after the community is told, once', async () => {
  const { id: recipient_id } = smallPeople.ben;
  const { id: target_member_id } = membership(world.db, small.community, recipient_id)!;
  const give = (...names: string[]) =>
    call(world.ada, 'set_community_member_roles', {
      ...community,
      target_member_id,
      target_role_ids: names.map(name => role[name]!.id),
    });
  await give('Member');
  const countNews = () =>
    world.db(notifications).where({ recipient_id, notification_type: 'community_promotion' }).length;
  const before = countNews();
  await give('Moderator');
  await give('Member', 'Moderator');
  await give('Member');
  expect(countNews()).toBe(before + 1);
});

test('a role goes only when nobody holds it and nothing needs it', async () => {
  const remove = (name: string) =>
    call(world.ada, 'delete_community_role', { ...community, target_role_id: role[name]!.id });
  role.Gardener = world.db(roles).find({ name: 'Gardener' })!;
  expect(await remove('Member')).toBe('SYSTEM_ROLE_MUTATION_FORBIDDEN');
  expect(await remove('Gardener')).toBe(true);
});

test('the log of the community tells who changed its roles, and to whom they gave them', async () => {
  const change = (procedure: string, args: object) =>
    call(world.ada, procedure, { ...community, ...args, change_reason: procedure });
  const [{ id: target_role_id }] = (await change('create_community_role', draft({ target_name: 'Baker' }))) as [Role];
  await change('update_community_role', { ...draft({ target_name: 'Cook' }), target_role_id });
  await change('swap_community_role_order', { target_role_id, adjacent_role_id: role.Member!.id });
  await change('delete_community_role', { target_role_id });
  const ben = membership(world.db, small.community, smallPeople.ben.id)!;
  await change('set_community_member_roles', { target_member_id: ben.id, target_role_ids: [role.Member!.id] });
  const entries = world.db(audit_log).where({ actor_id: smallPeople.ada.id, action_type: 'role_change' });
  expect(entries.slice(-5).map(({ target_id, reason }) => [target_id, reason])).toEqual([
    [target_role_id, 'create_community_role'],
    [target_role_id, 'update_community_role'],
    [target_role_id, 'swap_community_role_order'],
    [target_role_id, 'delete_community_role'],
    [smallPeople.ben.id, 'set_community_member_roles'],
  ]);
});
