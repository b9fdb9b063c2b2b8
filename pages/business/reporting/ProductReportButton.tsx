import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import type { ProductPieceProps } from '../product/productPlaces.ts';

const loadReportDialog = async () => (await import('./ProductReportDialog.tsx')).ProductReportDialog;

export function ProductReportButton(piece: ProductPieceProps) {
  const { t } = useTranslation('keeping');
  const { dialogs } = useShell();
  return (
    <IconButton
      icon="flag"
      label={t('report.title')}
      aria-haspopup="dialog"
      onClick={() => void dialogs.open(loadReportDialog, { piece })}
    />
  );
}
