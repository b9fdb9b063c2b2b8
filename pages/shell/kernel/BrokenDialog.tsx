import { useAppConnectivity } from '#core/network/useAppConnectivity.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';

interface BrokenDialogProps {
  onRetry: () => void;
  onClose: () => void;
}

/** Stands in place of a dialog that can't be shown. */
export function BrokenDialog({ onRetry, onClose }: BrokenDialogProps) {
  const { t } = useTranslation('common');
  const isOffline = useAppConnectivity() === 'offline';
  return (
    <Dialog
      open
      role="alertdialog"
      size="s"
      title={t('status.error')}
      description={isOffline && t('socialError.network')}
      onClose={onClose}
      actions={
        <Button kind="primary" onClick={onRetry}>
          {t('action.tryAgain')}
        </Button>
      }
    />
  );
}
