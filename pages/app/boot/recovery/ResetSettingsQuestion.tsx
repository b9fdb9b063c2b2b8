import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';

interface ResetSettingsQuestionProps {
  onClose: () => void;
  onConfirm: () => void;
}

/** The settings ask the same, but can't be opened while the application is being repaired. */
export function ResetSettingsQuestion(props: ResetSettingsQuestionProps) {
  const { t } = useSettingsTranslation();
  const verb = t('storage.resetLocal');
  return <ConfirmDialog open title={verb} body={t('storage.confirmResetLocal')} verb={verb} tone="danger" {...props} />;
}
