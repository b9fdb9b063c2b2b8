import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { joinCommunityDialog } from '../menus/menuServices.ts';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { getCommunityAccess } from '../rules/communityPermissions.ts';
import { useBarrier } from './useBarrier.ts';

/** Leads visitors into a community from whatever is only for members. Isn't there for those who can't join. */
export function JoinCommunityButton({ community }: { community: WorkspaceCommunity }) {
  const { t } = useTranslation('common');
  const { t: tCommunity } = useTranslation('community');
  const { dialogs, use, userId } = useShell();
  const access = getCommunityAccess(userId, community);
  const barrier = useBarrier(community.id, access);
  const joining = use(joinCommunityDialog);
  if (!access.canJoin || !joining) return null;
  return (
    <Button kind="primary" onClick={() => void dialogs.open(joining, { communityId: community.id })}>
      {barrier ? tCommunity(`discovery.${barrier}`) : t(access.isByRequest ? 'address.request' : 'address.join')}
    </Button>
  );
}
