import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';

/** Says why a link did nothing, and what helps. */
export function LinkNewsDialog({ text, onClose }: DialogProps & { text: string }) {
  const { t } = useTranslation('auth');
  return (
    <Dialog
      open
      onClose={onClose}
      size="s"
      title={t('link.title')}
      description={text}
      actions={
        <Button kind="primary" onClick={onClose}>
          {t('approved.understood')}
        </Button>
      }
    />
  );
}
