/*
 * Runs the role services against a small local backend and checks both their answers and the rows
 * that remain. Each test opens the community as one person's page would hold it, then calls a
 * service with that snapshot. Several tests change the tables after the snapshot was taken, which
 * shows what a save does when the page is out of date. Refusals are compared by code, some of them
 * given before any request and some by the backend.
 */
import { expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { community_member_roles, community_members, roles } from '#local/backend/modules/communities/communities.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { type CommunityRoleRecord, mapRoleRow } from '../records/roleRecord.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { sampleCommunity, sampleMember } from '../rules/sampleCommunity.ts';
import { createCommunityRoleManagementService } from './communityRoleManagementService.ts';
import { createMemberRoleAssignmentService } from './memberRoleAssignmentService.ts';

const world = openSmallWorld({ each: true });

const community_id = small.community;
const codeOf = (result: ServiceResult<unknown>) => (result.ok ? 'ok' : result.error.code);

/**
 * Reads the table anew at each call, so it shows the present state, while the roles inside an
 * opened community stay as they were.
 */
const listRoles = () => world.db(roles).where({ community_id }).map(mapRoleRow);

/** The community as somebody's page holds it after its members have loaded. */
async function open(name: keyof typeof smallPeople) {
  const backend = sampleBackend(world[name]);
  const service = createCommunityRoleManagementService(backend);
  // From here on the page's view is fixed. Changes that a test makes to the tables later don't
  // reach this community, and the tests for outdated pages rest on that.
  const listed = listRoles();
  const members = world.db(community_members).where({ community_id });
  // The ids and role ids of the rows come after the sample's fields and replace them, because the
  // services send them to a backend that must find them in its tables.
  const community = sampleCommunity({
    id: community_id,
    ownerId: smallPeople.ada.id,
    roles: listed,
    members: members.map(({ id, user_id, role_id }) => ({ ...sampleMember(user_id), id, roleId: role_id! })),
  });
  // Looks in the snapshot and not in the table, so the role keeps the order and permissions it had
  // when the page was opened.
  const roleOf = (key: CommunityRoleRecord['systemKey']) => listed.find(role => role.systemKey === key)!;
  const memberOf = (person: keyof typeof smallPeople) =>
    community.members.find(member => member.userId === smallPeople[person].id)!;
  return { backend, service, community, access: getCommunityAccess(smallPeople[name].id, community), roleOf, memberOf };
}

test('a role is made, changed, copied, moved and deleted', async () => {
  const { service, community, access, roleOf } = await open('ada');
  const draft = { name: ' Guide ', color: '#00a571', level: 20, capabilities: ['viewChannel'] };
  const made = dataOf(await service.createRole({ community, access, draft, reason: 'Try' }));
  // The service answers with the new list and leaves the community it was given as it was. Later
  // steps need this updated one, in which the new role exists.
  const withGuide = { ...community, roles: made.roles };
  const guide = made.roles.find(({ id }) => id === made.selectedRoleId)!;
  // The draft's name had spaces around it; the stored one is trimmed. A role that people make has
  // no system key.
  expect(guide).toMatchObject({ name: 'Guide', capabilities: ['viewChannel'], systemKey: null });

  const copied = dataOf(await service.duplicateRole({ community: withGuide, access, role: guide }));
  expect(copied.roles.at(-1)).toMatchObject({ name: 'Guide copy', level: 20, capabilities: ['viewChannel'] });

  const adjacentRole = roleOf('moderator');
  await service.swapRoleOrder({ community: withGuide, access, role: guide, adjacentRole });
  const listed = listRoles();
  // The table is read again after the swap, while the expected values come from the records taken
  // before it. The new role must now have the moderator's old place, and the moderator role the
  // new one's.
  const places = [guide.id, adjacentRole.id].map(id => listed.find(role => role.id === id)?.displayOrder);
  expect(places).toEqual([adjacentRole.displayOrder, guide.displayOrder]);

  // A built-in role can't be deleted even by the owner, whereas the role made above goes without
  // trouble.
  expect(codeOf(await service.deleteRole({ community, access, role: roleOf('member') }))).toBe('ROLE_DELETE_FORBIDDEN');
  expect(codeOf(await service.deleteRole({ community: withGuide, access, role: guide }))).toBe('ok');
  expect(world.db(roles).get(guide.id)).toBeUndefined();
});

test('a new colour takes no right away, also none that this version does not know', async () => {
  const member = world.db(roles).find({ community_id, system_key: 'member' })!;
  // No catalog entry is assumed for this key, so an editor can't show it or send it back as a
  // capability. A save that rebuilt the permissions from the draft alone would lose it.
  world.db(roles).update({ id: member.id }, { permissions: { ...member.permissions, flyRockets: true } });
  const { service, community, access, roleOf } = await open('ada');
  const role = roleOf('member');
  const updated = await service.updateRole({
    community,
    access,
    role,
    draft: { ...role, color: '#123456' },
    reason: '',
  });
  expect(codeOf(updated)).toBe('ok');
  // The colour has changed and the whole set of permissions is as before, the unknown key
  // included.
  expect(world.db(roles).get(member.id)).toMatchObject({
    color: '#123456',
    permissions: { ...member.permissions, flyRockets: true },
  });
});

test('what a colleague has just taken from a role or a member comes back with no other change', async () => {
  const { backend, service, community, access, roleOf, memberOf } = await open('ada');
  const [role, plain, admin] = [roleOf('moderator'), roleOf('member'), roleOf('admin')];
  // The colleague's change comes after the page was opened, so the draft below still carries the
  // role's earlier capabilities.
  world.db(roles).update({ id: role.id }, { permissions: { ...role.permissionValues, manageMembers: false } });
  const draft = { ...role, color: '#123456' };
  await service.updateRole({ community, access, role, draft, reason: '' });
  // Only the difference between the draft and the role as it was opened may be saved. Writing the
  // draft's full list would undo the colleague's change.
  expect(world.db(roles).get(role.id)).toMatchObject({ color: '#123456', permissions: { manageMembers: false } });

  const { setRoles } = createMemberRoleAssignmentService(backend);
  const dora = memberOf('dora');
  // Dora's stored role becomes the plain one, while the member record in hand keeps what she held
  // when the page was opened.
  world.db(community_member_roles).update({ member_id: dora.id }, { role_id: plain.id });
  const saved = await setRoles({ community, access, member: dora, roles: [role, admin] });
  // Moderator was in the requested list but isn't in the result: it was no new choice, so it isn't
  // given back. The admin role is new and joins the plain role that is stored now.
  expect(new Set(dataOf(saved).roleIds)).toEqual(new Set([plain.id, admin.id]));
});

test('what the backend refuses has a code', async () => {
  const { service, community, access } = await open('ada');
  const role = world.db(roles).insert({ community_id, name: 'Held', color: '#123456', level: 5, display_order: 5 });
  const ben = world.db(community_members).find({ community_id, user_id: smallPeople.ben.id })!;
  // Ben gets the role after the page was opened, so the snapshot shows no holder and the request
  // goes on to the backend, which knows of him.
  world.db(community_member_roles).insert({ community_id, member_id: ben.id, role_id: role.id });
  // Built from a listed role, but without system key and default mark, since these would have it
  // refused as a built-in role instead.
  const held = { ...community.roles[0]!, id: role.id, level: 5, systemKey: null, isDefault: false };
  expect(codeOf(await service.deleteRole({ community, access, role: held }))).toBe('ROLE_IN_USE');
});

test('a member gets two roles: every open list hears of it once, and members are read afresh', async () => {
  const { backend, community, access, roleOf, memberOf } = await open('ada');
  const first = createMemberRoleAssignmentService(backend);
  // Two listeners on the same community stand for two open lists, so the test can tell whether one
  // change reaches both.
  const heard = [vi.fn(), vi.fn()] as const;
  const stops = heard.map(listener => first.subscribe(community_id, listener));
  // The change must wait until both subscriptions have joined; an announcement sent earlier could
  // pass them by.
  await vi.waitFor(() => expect(world.joinedTopics()).toHaveLength(2));
  const readMembers = vi.fn(async () => []);
  // Reads under the same key share one answer for a while. The first read fills it, so a second
  // call of the mock can come only from the answer having been dropped in between.
  const read = () => backend.requests.share(`community-members:${community_id}`, 15_000, readMembers);
  await read();

  const given = [roleOf('member'), roleOf('moderator')];
  const saved = await first.setRoles({ community, access, member: memberOf('ben'), roles: given });
  // Moderator stands second in the list and still becomes the main role, because the highest one
  // counts and not the first.
  expect(dataOf(saved)).toMatchObject({ roleId: given[1]!.id, roleIds: given.map(role => role.id) });
  await read();
  expect(readMembers).toHaveBeenCalledTimes(2);
  for (const listener of heard) {
    await vi.waitFor(() => expect(listener).toHaveBeenCalled());
    // Comparing the whole list of calls also rules out a second announcement, which a mere check
    // that the listener was called would let through.
    expect(listener.mock.calls).toEqual([
      [{ memberId: memberOf('ben').id, roleIds: given.map(role => role.id), primaryRoleId: given[1]!.id }],
    ]);
  }
  for (const stop of stops) stop();
});

test('roles that are not theirs to give are refused before anybody is asked', async () => {
  const { backend, community, access, roleOf, memberOf } = await open('ada');
  const { setRoles, assignRole } = createMemberRoleAssignmentService(backend);
  // Ada is the one who acts throughout, so giving to ada means changing her own roles.
  const give = async (person: keyof typeof smallPeople, ...given: CommunityRoleRecord[]) =>
    codeOf(await setRoles({ community, access, member: memberOf(person), roles: given }));
  expect(await give('ada', roleOf('admin'))).toBe('SELF_ROLE_CHANGE_FORBIDDEN');
  // An empty selection is refused with this code, although Ben isn't the owner.
  expect(await give('ben')).toBe('OWNER_ROLE_TRANSFER_REQUIRED');
  expect(await give('ben', roleOf('owner'))).toBe('ROLE_HIERARCHY_DENIED');
  // The same community seen with Dora's access: she may not hand out even the plain member role.
  const asDora = getCommunityAccess(smallPeople.dora.id, community);
  const answer = await assignRole({ community, access: asDora, member: memberOf('ben'), role: roleOf('member') });
  expect(codeOf(answer)).toBe('ROLE_HIERARCHY_DENIED');
  // No remote procedure was called, so all of these refusals came from the checks in front of the
  // backend.
  expect(world.countRequests('rpc/')).toBe(0);
});
