import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import type { WorkspaceMessage } from '../history/workspaceMessage.ts';
import './UploadProgress.css';

interface UploadProgressProps {
  message: WorkspaceMessage;
  onCancel: () => void;
}

/** Lies over the files of a message while they are uploaded, and takes no room of its own. */
export function UploadProgress({ message: { attachments = [] }, onCancel }: UploadProgressProps) {
  const { t } = useTranslation('messaging');
  const total = attachments.reduce((sum, { uploaded = 100 }) => sum + uploaded, 0);
  const percent = Math.round(total / Math.max(1, attachments.length));
  return (
    <div className="chat-upload">
      <div>
        <Progress label={t('composer.uploading', { percent })} value={percent} max={100} />
        <IconButton icon="close" size="s" label={t('composer.cancelUpload')} onClick={onCancel} />
      </div>
    </div>
  );
}
