import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { managementPanel } from '../../menus/menuServices.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { getCommunityAccess } from '../../rules/communityPermissions.ts';
import { leaveCommunity } from '../membershipActions.ts';
import { membershipCopy } from '../membershipCopy.ts';

/** Asks before somebody leaves. Owners learn what they have to do first. */
export function CommunityLeaveDialog({ community, onClose }: DialogProps & { community: WorkspaceCommunity }) {
  const { t, locale } = useTranslation('common');
  const { t: tCommunity } = useTranslation('community');
  const copy = membershipCopy(locale);
  const shell = useShell();
  const [isLeaving, setLeaving] = useState(false);
  const { id, name, visibility } = community;
  const access = getCommunityAccess(shell.userId, community);
  const title = copy.leaveTitle({ name });

  async function leave() {
    setLeaving(true);
    const hasLeft = await leaveCommunity(shell, id);
    setLeaving(false);
    if (hasLeft) onClose();
  }
  if (access.isOwner) {
    const management = shell.use(managementPanel);
    const handOver = () => {
      onClose();
      if (management) shell.dialogs.open(management, { communityId: id, section: 'danger-zone' });
    };
    const ways = (
      <>
        <Button onClick={onClose}>{t('action.close')}</Button>
        {management && (
          <Button kind="primary" onClick={handOver}>
            {tCommunity('ownership.transfer')}
          </Button>
        )}
      </>
    );
    return (
      <Dialog open size="s" title={title} onClose={onClose} actions={ways}>
        {t('communityLeave.ownerTransferRequired')}
      </Dialog>
    );
  }
  return (
    <ConfirmDialog
      open
      tone="danger"
      title={title}
      body={access.isByRequest ? copy.leaveAsking : visibility === 'public' ? copy.leavePublic : copy.leavePrivate}
      verb={t('communityLeave.action')}
      busy={isLeaving}
      onClose={onClose}
      onConfirm={leave}
    />
  );
}
