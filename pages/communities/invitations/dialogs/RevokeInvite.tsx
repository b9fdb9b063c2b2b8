import { useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { inviteCopy } from '../inviteCopy.ts';

interface RevokeInviteProps {
  service: { revokeInvite(inviteId: string): Promise<ServiceResult<unknown>> };
  /** Undefined while there is nothing to ask. */
  inviteId: string | undefined;
  onClose(): void;
  onRevoked(): void;
}

/** Asks before an invitation ends that others may hold. */
export function RevokeInvite({ service, inviteId, onClose, onRevoked }: RevokeInviteProps) {
  const { t, locale } = useTranslation('community');
  const copy = inviteCopy(locale);
  const [isBusy, setBusy] = useState(false);

  async function revoke(id: string) {
    setBusy(true);
    const revoked = await service.revokeInvite(id);
    setBusy(false);
    onClose();
    if (!revoked.ok) return pushFailure(revoked.error);
    pushToast(t('privateInvite.revokedNotice'), 'success');
    onRevoked();
  }
  return (
    <ConfirmDialog
      open={inviteId !== undefined}
      tone="danger"
      title={copy.revokeTitle}
      body={copy.revokeBody}
      verb={t('privateInvite.revoke')}
      busy={isBusy}
      onClose={onClose}
      onConfirm={() => inviteId && void revoke(inviteId)}
    />
  );
}
