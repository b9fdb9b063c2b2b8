import { useEffect, useMemo } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useAuthors } from '#people/members/useAuthors.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { AuditedProps } from '../audit/auditedKinds.ts';
import { useCommunity } from '../joined/useCommunity.ts';
import { getCommunityAccess, hasCommunityPermission } from '../rules/communityPermissions.ts';
import { reportedPeople } from './reportedPeople.ts';

const nobody = { members: [] };

/** What came of a report, in the log of its community. Those who may read reports also see whom it was about. */
export function DecidedReport({ entry: { communityId, targetId, reason } }: AuditedProps) {
  const { t } = useTranslation('community');
  const { use, userId } = useShell();
  const people = use(reportedPeople);
  const community = useCommunity(communityId);
  const mayRead =
    community !== undefined && hasCommunityPermission(getCommunityAccess(userId, community), 'moderateMessages');
  useEffect(() => {
    if (mayRead && targetId) people.look(communityId, targetId);
  }, [people, mayRead, communityId, targetId]);
  const personId = useStoreValue(people, known => known.get(targetId ?? ''));
  // Many of them had to leave.
  const { members } = useAuthors(
    community ?? nobody,
    useMemo(() => (personId ? [{ authorId: personId }] : []), [personId]),
  );
  const person = members.find(member => member.userId === personId);
  const name = person && `${person.displayName} (@${person.username})`;
  return [t('reportForm.badge'), name, reason ?? t('audit.noReason')].filter(Boolean).join(' · ');
}
