import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { countMembers } from '../../members/countMembers.ts';
import { CommunityInfoCard } from '../../membership/CommunityInfoCard.tsx';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import type { CommunityAccess } from '../../rules/communityPermissions.ts';
import { roleDisplayName } from '../../rules/roleDisplayName.ts';
import { PanelLink } from './PanelLink.tsx';
import { PanelSwitch } from './PanelSwitch.tsx';
import { PaperLinks, type PaperLinksProps } from './PaperLinks.tsx';

interface CommunityMemberMenuProps extends PaperLinksProps {
  community: WorkspaceCommunity;
  access: CommunityAccess;
  onClose(): void;
  onOpenInvite: (() => void) | undefined;
  onOpenLeave: (() => void) | undefined;
}

/** What a community offers its members who don't manage it. */
export function CommunityMemberMenu({
  community,
  access,
  onClose,
  onOpenInvite,
  onOpenLeave,
  ...papers
}: CommunityMemberMenuProps) {
  const { t } = useTranslation('common');
  const { t: tCommunity } = useTranslation('community');
  const { t: tMessaging } = useTranslation('messaging');
  const policy = useShell().use(notificationPolicyStateService);
  const isMuted = useStoreValue(policy, ({ mutedCommunityIds }) => mutedCommunityIds.includes(community.id));
  const hearsAll = useStoreValue(policy, ({ levels }) => levels[community.id] === 'all');
  return (
    <Dialog open kicker={tCommunity('sidebar.info')} title={community.name} onClose={onClose}>
      <CommunityInfoCard
        entrance={{ ...community, memberCount: countMembers(community) }}
        fact={access.role && { icon: 'shield', text: roleDisplayName(access.role, tMessaging) }}
      />
      {onOpenInvite && (
        <PanelLink icon="userPlus" onClick={onOpenInvite}>
          {tCommunity('admin.invitePeople')}
        </PanelLink>
      )}
      <PaperLinks {...papers} />
      <PanelSwitch
        icon="bellOff"
        label={t('context.muteCommunity')}
        checked={isMuted}
        onChange={isOn => policy.setCommunityMuted(community.id, isOn)}
      />
      {!isMuted && (
        <PanelSwitch
          icon="bell"
          label={t('context.hearEveryMessage')}
          checked={hearsAll}
          onChange={isOn => policy.setLevel(community.id, isOn ? 'all' : 'mentions')}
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
