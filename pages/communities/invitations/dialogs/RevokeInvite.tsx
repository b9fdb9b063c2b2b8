import { useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { inviteCopy } from '../inviteCopy.ts';

export interface UnwantedInvite {
  readonly id: string;
  /** What tells it from those beside it. */
  readonly name: string;
}

interface RevokeInviteProps {
  service: { revokeInvite(inviteId: string): Promise<ServiceResult<unknown>> };
  invite: UnwantedInvite;
  onClose(): void;
  onRevoked(): void;
}

/** Asks before an invitation ends that others may hold. */
export function RevokeInvite({ service, invite: { id, name }, onClose, onRevoked }: RevokeInviteProps) {
  const { t, locale } = useTranslation('community');
  const copy = inviteCopy(locale);
  const [isBusy, setBusy] = useState(false);

  async function revoke() {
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
      open
      tone="danger"
      title={copy.revokeTitle}
      body={`${name}. ${copy.revokeBody}`}
      verb={t('privateInvite.revoke')}
      busy={isBusy}
      onClose={onClose}
      onConfirm={() => void revoke()}
    />
  );
}
