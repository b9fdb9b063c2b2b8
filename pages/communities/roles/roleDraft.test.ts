/*
 * Pins down how copies of a role get their names and with which code a draft is refused. The
 * naming tests feed each result back into the list, so later names have to avoid the earlier ones.
 * The validation tests lay changes over one valid draft and compare the refusal code, which is
 * undefined when the draft passes.
 */
import { expect, test } from 'vitest';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { sampleCommunity, sampleMember } from '../rules/sampleCommunity.ts';
import { duplicateRoleName, type RoleDraft, validateRoleDraft } from './roleDraft.ts';

test.each([30, 33, 35, 38, 40])('thirty copies of a role with %d characters have thirty names', length => {
  const roles = [{ name: 'x'.repeat(length) }];
  // A name of 33 characters with " copy 9" makes exactly 40. " copy 10" is one character longer,
  // so from there the name is cut to 32.
  for (let count = 0; count < 30; count++) roles.push({ name: duplicateRoleName(roles[0]!.name, roles) });
  expect(new Set(roles.map(role => role.name.trim().toLowerCase())).size).toBe(31);
  expect(roles.every(role => role.name.length <= 40)).toBe(true);
});

test('copies are counted, whatever the case', () => {
  expect(duplicateRoleName('Guide', [{ name: 'Guide' }])).toBe('Guide copy');
  expect(duplicateRoleName('Guide', [{ name: 'GUIDE COPY' }])).toBe('Guide copy 2');
});

const community = sampleCommunity({ members: [sampleMember('ada', 'owner'), sampleMember('alan', 'admin')] });
const draft = { name: 'Guide', color: '#00a571', level: 20, capabilities: ['viewChannel'] };

// A level must stay below the smaller of the person's ceiling and 100. Alan's ceiling is 80, so 79
// passes and 80 doesn't, while the owner can go up to 99.
test.each<[actor: string, changes: Partial<RoleDraft>, code: string | undefined]>([
  ['ada', { level: 99 }, undefined],
  ['ada', { level: 100 }, 'ROLE_HIERARCHY_DENIED'],
  ['alan', { level: 79 }, undefined],
  ['alan', { level: 80 }, 'ROLE_HIERARCHY_DENIED'],
  ['alan', { level: -1 }, 'ROLE_HIERARCHY_DENIED'],
  ['mallory', {}, 'PERMISSION_DENIED'],
  ['ada', { color: '#00A57' }, 'ROLE_INVALID'],
  ['ada', { color: '00a571' }, 'ROLE_INVALID'],
  ['ada', { name: 'x'.repeat(41) }, 'ROLE_INVALID'],
  ['ada', { name: ' Admin ' }, 'ROLE_NAME_RESERVED'],
])('%s saves a role with %j', (actor, changes, code) => {
  const refusal = validateRoleDraft('text', getCommunityAccess(actor, community), { ...draft, ...changes });
  expect(refusal?.error.code).toBe(code);
});

test('a built-in role keeps its name, and nobody grants what they lack', () => {
  const access = getCommunityAccess('alan', community);
  // With a system key the check for reserved names is skipped; without one, Moderator would give
  // ROLE_NAME_RESERVED.
  expect(validateRoleDraft('text', access, { ...draft, name: 'Moderator' }, 'moderator')).toBeUndefined();
  // Alan isn't the owner, so what the draft grants is compared with these two permissions, and
  // manageCommunity is missing from them.
  const lesser = { ...access, permissions: ['manageRoles', 'viewChannel'] as const };
  expect(validateRoleDraft('text', lesser, draft)).toBeUndefined();
  const generous = { ...draft, capabilities: ['viewChannel', 'manageCommunity'] };
  expect(validateRoleDraft('text', lesser, generous)?.error.code).toBe('PERMISSION_DELEGATION_DENIED');
});
