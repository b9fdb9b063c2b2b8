import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { offeredCompanion } from '#shell/device/offeredCompanion.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { systemText } from '#shell/notices/systemText.ts';
import type { MenuItem, MenuItems } from '#ui/layers/MenuPopup.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { getCommunityAccess, hasCommunityPermission } from '../rules/communityAccess.ts';
import { inviteDialog, leaveCommunityDialog } from './menuServices.ts';

/** What a community offers wherever it is listed. */
export function listCommunityMenu({ use, dialogs, userId }: Shell, community: WorkspaceCommunity): MenuItems {
  const { id, name } = community;
  const access = getCommunityAccess(userId, community);
  const items: MenuItem[] = [{ label: name, disabled: true, onSelect() {} }];
  const invitation = use(inviteDialog);
  if (invitation && hasCommunityPermission(access, 'createInvites')) {
    const t = createTranslator('community', localizationService.getLanguage());
    items.push({
      icon: 'userPlus',
      label: t('admin.invitePeople'),
      onSelect: () => void dialogs.open(invitation, { community }),
    });
  }
  const companion = offeredCompanion();
  if (companion && community.kind === 'text' && access.isMember) {
    const t = createTranslator('messaging', localizationService.getLanguage());
    items.push({
      icon: 'companion',
      label: t('companion.openOwnWindow'),
      onSelect: () => void companion.openWindow({ type: 'community', communityId: id }),
    });
  }
  const policy = use(notificationPolicyStateService);
  const isMuted = policy.getSnapshot().mutedCommunityIds.includes(id);
  items.push(
    {
      icon: isMuted ? 'bell' : 'bellOff',
      label: systemText(isMuted ? 'context.unmuteCommunity' : 'context.muteCommunity'),
      onSelect() {
        policy.setCommunityMuted(id, !isMuted);
        pushToast(systemText(isMuted ? 'system.contextUnmuted' : 'system.contextMuted', { name }), 'success');
      },
    },
    {
      icon: 'copy',
      label: systemText('context.copyCommunityId'),
      onSelect: () => void copyWithNotice(id, systemText('system.communityIdCopied')),
    },
  );
  const leaving = use(leaveCommunityDialog);
  if (leaving && access.isMember) {
    const leave = () => void dialogs.open(leaving, { community });
    items.push({ icon: 'logout', label: systemText('communityLeave.title'), tone: 'danger', onSelect: leave });
  }
  return items;
}
