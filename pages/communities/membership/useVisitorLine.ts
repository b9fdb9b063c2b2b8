import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import type { CommunityAccess } from '../rules/communityPermissions.ts';
import { useBanReason } from './useBanReason.ts';

/** What somebody reads who only looks around: that they can join, or why they can't. */
export function useVisitorLine(
  { id, kind }: Pick<WorkspaceCommunity, 'id' | 'kind'>,
  access: Pick<CommunityAccess, 'isVisitor'>,
): string {
  const { t } = useTranslation('community');
  const { t: tNotices } = useTranslation('notifications');
  const reason = useBanReason(id, access);
  return reason === undefined ? t(`sidebar.visitor.${kind}`) : tNotices('local.membership.banned', { reason });
}
