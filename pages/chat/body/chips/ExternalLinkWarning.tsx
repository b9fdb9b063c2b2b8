import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { openOutside } from '#shell/links/openOutside.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import type { ExternalLinkTarget } from '../../links/externalLinks.ts';

interface ExternalLinkWarningProps extends DialogProps {
  target: ExternalLinkTarget;
}

/** Says where a deceptive link really leads before it is followed. */
export function ExternalLinkWarning({ target, onClose }: ExternalLinkWarningProps) {
  const { t } = useTranslation('common');
  const follow = () => {
    onClose();
    void openOutside(target.url);
  };
  return (
    <Dialog
      open
      onClose={onClose}
      size="s"
      role="alertdialog"
      title={t('preview.externalWarning')}
      className="chat-link-warning"
      actions={
        <>
          <Button onClick={onClose} data-dialog-initial-focus>
            {t('action.cancel')}
          </Button>
          <Button kind="primary" onClick={follow}>
            {t('preview.externalContinue')}
          </Button>
        </>
      }
    >
      <strong>{target.domain}</strong>
      <p>{t('preview.externalMismatch')}</p>
    </Dialog>
  );
}
