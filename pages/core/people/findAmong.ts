import type { WorkspaceMember } from './workspaceMember.ts';

type Members = readonly WorkspaceMember[];

/** For each list of members who they are. A list is never changed, only replaced. */
const indexes = new WeakMap<Members, ReadonlyMap<string, WorkspaceMember>>();

function indexOf(members: Members): ReadonlyMap<string, WorkspaceMember> {
  const known = indexes.get(members);
  if (known) return known;
  const index = new Map<string, WorkspaceMember>();
  for (const member of members) index.set(member.id, member).set(member.userId, member);
  indexes.set(members, index);
  return index;
}

/** Somebody by their account or their membership. Communities have thousands of members, and many rows ask for one. */
export const findAmong = (members: Members, id: string | undefined): WorkspaceMember | undefined =>
  id === undefined ? undefined : indexOf(members).get(id);
