import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { CommunityInvite } from '../communityInvite.ts';
import { communityInviteService } from '../communityInviteService.ts';
import { inviteCopy } from '../inviteCopy.ts';

interface RevokeInviteProps {
  /** Undefined while there is nothing to ask. */
  invite: CommunityInvite | undefined;
  onClose(): void;
  onRevoked(): void;
}

/** Asks before a link ends that others may hold. */
export function RevokeInvite({ invite, onClose, onRevoked }: RevokeInviteProps) {
  const { t, locale } = useTranslation('community');
  const copy = inviteCopy(locale);
  const [isBusy, setBusy] = useState(false);

  async function revoke({ id }: CommunityInvite) {
    setBusy(true);
    const revoked = await communityInviteService.revokeInvite(id);
    setBusy(false);
    onClose();
    if (!revoked.ok) return pushFailure(revoked.error);
    pushToast(t('privateInvite.revokedNotice'), 'success');
    onRevoked();
  }
  return (
    <ConfirmDialog
      open={invite !== undefined}
      tone="danger"
      title={copy.revokeTitle}
      body={copy.revokeBody}
      verb={t('privateInvite.revoke')}
      busy={isBusy}
      onClose={onClose}
      onConfirm={() => invite && void revoke(invite)}
    />
  );
}
