import { useMemo } from 'react';
import { isUuid } from '#core/values/isUuid.ts';
import { useAuthors } from '#people/members/useAuthors.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import type { AuditLogEntry } from './auditEntry.ts';

/** A community whose members include those who stand in its log and have left since. */
export function useNamedPeople(
  community: WorkspaceCommunity,
  entries: readonly AuditLogEntry[] | undefined,
): WorkspaceCommunity {
  const people = useMemo(
    () =>
      (entries ?? [])
        .flatMap(({ actorId, targetType, targetId = '', reason = '' }) => [
          actorId,
          ...(targetType === 'member' ? [targetId] : []),
          ...reason.split(/[ :]/),
        ])
        .filter(isUuid)
        .map(authorId => ({ authorId })),
    [entries],
  );
  return useAuthors(community, people);
}
