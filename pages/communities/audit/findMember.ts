import type { WorkspaceMember } from '#core/people/workspaceMember.ts';

type Members = readonly WorkspaceMember[];

/** For each list of members who they are. A list is never changed, only replaced. */
const indexes = new WeakMap<Members, ReadonlyMap<string, WorkspaceMember>>();

function indexOf(members: Members): ReadonlyMap<string, WorkspaceMember> {
  const known = indexes.get(members);
  if (known) return known;
  const index = new Map(members.flatMap(member => [[member.id, member] as const, [member.userId, member] as const]));
  indexes.set(members, index);
  return index;
}

/** Entries name people by their account or by their membership. */
export const findMember = ({ members }: { members: Members }, id: string | undefined): WorkspaceMember | undefined =>
  id === undefined ? undefined : indexOf(members).get(id);
