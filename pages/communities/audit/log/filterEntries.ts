import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import type { AuditAction, AuditLogEntry } from '../auditEntry.ts';
import { findMember } from '../findMember.ts';

export interface AuditFilter {
  readonly actor: string;
  readonly target: string;
  readonly action: AuditAction | 'all';
  /** How many days back. */
  readonly range: 'all' | '7' | '30';
}

export const noFilter: AuditFilter = { actor: '', target: '', action: 'all', range: 'all' };

const dayLength = 86_400_000;

const describe = (member: WorkspaceMember | undefined) => (member ? [member.displayName, member.username] : []);

export function filterEntries(
  entries: readonly AuditLogEntry[],
  community: Pick<WorkspaceCommunity, 'members'>,
  { actor, target, action, range }: AuditFilter,
  now = Date.now(),
): AuditLogEntry[] {
  const [wantedActor, wantedTarget] = [actor, target].map(text => text.trim().toLowerCase());
  const holds = (words: readonly (string | undefined)[], wanted = '') =>
    wanted === '' || words.join(' ').toLowerCase().includes(wanted);
  const since = range === 'all' ? Number.NEGATIVE_INFINITY : now - Number(range) * dayLength;
  return entries.filter(
    ({ actorId, targetId, targetType, actionType, createdAt }) =>
      (action === 'all' || action === actionType) &&
      Date.parse(createdAt) >= since &&
      holds([actorId, ...describe(findMember(community, actorId))], wantedActor) &&
      holds([targetType, targetId ?? '', ...describe(findMember(community, targetId))], wantedTarget),
  );
}
