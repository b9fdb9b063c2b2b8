import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';

/** Undefined until all members have loaded, and where visitors don't see them. */
export const countMembers = ({ members, memberRosterCoverage }: WorkspaceCommunity): number | undefined =>
  memberRosterCoverage === 'partial' || !members.length ? undefined : members.length;
