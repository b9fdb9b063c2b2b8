import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Dialog } from '#ui/layers/Dialog.tsx';

/** Stands in place of a dialog that can't be shown. */
export function BrokenDialog({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation('common');
  return <Dialog open role="alertdialog" size="s" title={t('status.error')} onClose={onClose} />;
}
