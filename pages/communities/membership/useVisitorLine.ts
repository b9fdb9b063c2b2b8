import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import type { CommunityAccess } from '../rules/communityAccess.ts';
import { noBans, ownBans } from './ownBans.ts';

/** What somebody reads who only looks around: that they can join, or why they can't. */
export function useVisitorLine(
  { id, kind }: Pick<WorkspaceCommunity, 'id' | 'kind'>,
  { isVisitor }: Pick<CommunityAccess, 'isVisitor'>,
): string {
  const { t } = useTranslation('community');
  const { t: tNotices } = useTranslation('notifications');
  const reason = useShellValue(
    ({ use }) => (isVisitor ? use(ownBans) : noBans),
    all => all.get(id),
  );
  return reason === undefined ? t(`sidebar.visitor.${kind}`) : tNotices('local.membership.banned', { reason });
}
