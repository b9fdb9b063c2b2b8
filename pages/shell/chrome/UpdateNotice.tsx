import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { useUpdateStep } from '../update/useUpdateStep.ts';

interface UpdateNoticeProps {
  version: string;
  onDismiss: () => void;
}

/** Tells of a newer version, and takes the next step towards it where the host can. */
export function UpdateNotice({ version, onDismiss }: UpdateNoticeProps) {
  const { t } = useTranslation('common');
  const { step } = useUpdateStep();
  return (
    <Notice
      icon="bell"
      className="shell-version-notice"
      action={step && { label: step.label, onSelect: step.take }}
      dismissLabel={t('action.dismiss')}
      onDismiss={onDismiss}
    >
      {t('versionGate.messageRecommended')} ({t('versionGate.latest')} {version})
    </Notice>
  );
}
