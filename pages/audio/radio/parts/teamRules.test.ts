import { expect, test } from 'vitest';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { createFirstRoles } from '#communities/rules/firstRoles.ts';
import { sampleCommunity, sampleMember } from '#communities/rules/sampleCommunity.ts';
import { listCandidates, mayTakeRole, runsBroadcast } from './teamRules.ts';

/* ada owns the station, grace manages it; linus and alan are hosts, mary is one below them, joan only listens. */
const firstRoles = createFirstRoles('sky', 'radio');
const host = firstRoles.find(role => role.name === 'Radio Host')!;
const station = sampleCommunity({
  kind: 'radio',
  roles: [
    ...firstRoles,
    { ...host, id: 'sky-manager-role', level: 80, capabilities: ['manageRadioCommunity'] },
    { ...host, id: 'sky-guest-role', level: 20, capabilities: ['hostRadio'] },
  ],
  members: [
    sampleMember('ada', 'owner'),
    sampleMember('grace', 'manager'),
    sampleMember('linus', 'radio-host'),
    sampleMember('alan', 'radio-host'),
    sampleMember('mary', 'guest'),
    sampleMember('joan'),
  ],
});
const accessOf = (userId: string) => getCommunityAccess(userId, station);
const broadcast = { hostUserId: 'linus' };
const team = [{ userId: 'mary', role: 'co_host' }] as const;

test('a broadcast belongs to its host, their team and those who manage the station', () => {
  const people = ['ada', 'grace', 'linus', 'alan', 'mary', 'joan', 'mallory'];
  expect(people.filter(userId => runsBroadcast(accessOf(userId), broadcast, team))).toEqual([
    'ada',
    'grace',
    'linus',
    'mary',
  ]);
  // Who only listens by now no longer runs what they once were in.
  expect(runsBroadcast(accessOf('joan'), broadcast, [{ userId: 'joan', role: 'co_host' }])).toBe(false);
});

test('people give and take only roles below their own, from people below them', () => {
  const candidates = (userId: string) => Object.fromEntries(listCandidates(accessOf(userId), broadcast, station));
  expect(candidates('ada')).toEqual({
    producer: ['ada', 'grace', 'alan'],
    host: ['ada', 'grace', 'alan', 'mary'],
    co_host: ['ada', 'grace', 'alan', 'mary'],
  });
  expect(candidates('grace')).toEqual({ producer: ['alan'], host: ['alan', 'mary'], co_host: ['alan', 'mary'] });
  expect([candidates('linus'), candidates('mary')]).toEqual([{ co_host: ['mary'] }, {}]);
  const mayTake = (userId: string, from: string) =>
    mayTakeRole(accessOf(userId), { userId: from, role: 'co_host' }, broadcast, station);
  expect([mayTake('ada', 'alan'), mayTake('ada', 'linus'), mayTake('linus', 'alan')]).toEqual([true, false, false]);
});
