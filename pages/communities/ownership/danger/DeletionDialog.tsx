import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { deleteCommunity } from './deleteCommunity.ts';

interface DeletionDialogProps {
  community: WorkspaceCommunity;
  onClose(): void;
}

/** Asks once more before a community is gone for everybody. */
export function DeletionDialog({ community: { id, name }, onClose }: DeletionDialogProps) {
  const { t } = useTranslation('common');
  const shell = useShell();
  return (
    <FormDialog
      size="s"
      role="alertdialog"
      title={t('communityDeletion.confirmTitle')}
      verb={t('communityDeletion.request')}
      busyVerb={t('communityDeletion.working')}
      cancelVerb={t('communityDeletion.cancel')}
      kind="danger"
      onSubmit={() => deleteCommunity(shell, id)}
      onClose={onClose}
    >
      <p>
        {t('communityDeletion.confirmBody', { name })} {t('communityDeletion.irreversible')}
      </p>
    </FormDialog>
  );
}
