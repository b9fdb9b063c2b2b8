import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useMemberCount } from '../copy/useMemberCount.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';

/** Says how many people a community has, or that nobody knows yet. */
export function useRosterSize({ members, memberRosterCoverage }: WorkspaceCommunity): string {
  const { t } = useTranslation('feed');
  const countMembers = useMemberCount();
  return memberRosterCoverage === 'partial' ? t('roster.memberCountUnavailable') : countMembers(members.length);
}
