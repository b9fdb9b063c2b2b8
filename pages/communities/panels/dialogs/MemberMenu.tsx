import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { muteCommunity } from '#shell/menus/menuServices.ts';
import { notificationPolicy } from '#shell/navigation/badgeFacts.ts';
import { Switch } from '#ui/choices/Switch.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { useRosterSize } from '../../members/useRosterSize.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import type { CommunityAccess } from '../../rules/communityAccess.ts';
import { CommunityCard } from '../CommunityCard.tsx';
import { PanelLink } from './PanelLink.tsx';

interface MemberMenuProps {
  community: WorkspaceCommunity;
  access: CommunityAccess;
  onClose(): void;
  onOpenGuidelines(): void;
  onOpenInvite: (() => void) | undefined;
  onOpenLeave: (() => void) | undefined;
  onReport: (() => void) | undefined;
}

/** What a community offers its members who don't manage it. */
export function MemberMenu(props: MemberMenuProps) {
  const { community, access, onClose, onOpenGuidelines, onOpenInvite, onOpenLeave, onReport } = props;
  const { t } = useTranslation('common');
  const { t: tCommunity } = useTranslation('community');
  const { t: tMessaging } = useTranslation('messaging');
  const { use } = useShell();
  const mute = use(muteCommunity);
  const { mutedCommunityIds } = useStoreValue(use(notificationPolicy));
  const role = access.role?.name ?? tMessaging('role.member');
  return (
    <Dialog open title={tCommunity('sidebar.info')} onClose={onClose}>
      <CommunityCard community={community} facts={[role, useRosterSize(community)]} />
      {onOpenInvite && (
        <PanelLink icon="userPlus" onClick={onOpenInvite}>
          {tCommunity('admin.invitePeople')}
        </PanelLink>
      )}
      <PanelLink icon="document" onClick={onOpenGuidelines}>
        {t('communityAdmin.guidelines')}
      </PanelLink>
      {onReport && (
        <PanelLink icon="flag" onClick={onReport}>
          {t('action.report')}
        </PanelLink>
      )}
      {mute && (
        <ListRow
          className="communities-panel-link"
          start={<Icon name="bell" size={18} />}
          title={t('context.muteCommunity')}
          end={
            <Switch
              aria-label={t('context.muteCommunity')}
              checked={mutedCommunityIds.includes(community.id)}
              onChange={isMuted => mute(community.id, isMuted)}
            />
          }
        />
      )}
      {onOpenLeave && (
        <PanelLink icon="logout" tone="danger" onClick={onOpenLeave}>
          {t('communityLeave.title')}
        </PanelLink>
      )}
    </Dialog>
  );
}
