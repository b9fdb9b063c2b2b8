import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';

/** Says why nobody can give anything here yet. */
export function GiftsClosed({ isMinor, onClose }: DialogProps & { isMinor: boolean }) {
  const { t } = useTranslation('gifts');
  return (
    <Dialog
      open
      size="s"
      title={t(isMinor ? 'guardian.purchase.blockedTitle' : 'send.title')}
      description={`${t('about')} ${t(isMinor ? 'guardian.purchase.blockedBody' : 'state.notOpen')}`}
      actions={<Button onClick={onClose}>{t('buy.close')}</Button>}
      onClose={onClose}
    />
  );
}
