import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FileTile } from '#ui/media/FileTile.tsx';
import { communityMessagingCopy } from '../copy/communityMessagingCopy.ts';
import type { StagedFile } from './stagedFiles.ts';
import './StagedFileList.css';

interface StagedFileListProps {
  files: readonly StagedFile<unknown>[];
  onRetry: (id: string) => void;
  onCancel: (id: string) => void;
  onRemove: (id: string) => void;
}

/** The files of a message that is being written, and how far each has come. */
export function StagedFileList({ files, onRetry, onCancel, onRemove }: StagedFileListProps) {
  const { t, locale } = useTranslation('messaging');
  if (!files.length) return null;
  const words = {
    pending: t('composer.uploadReady'),
    uploading: communityMessagingCopy(locale, 'uploading'),
    uploaded: communityMessagingCopy(locale, 'uploadedState'),
    failed: t('delivery.failed'),
    canceled: t('composer.uploadCanceled'),
  };
  return (
    <div className="chat-staged-files">
      {files.map(({ id, name, type, url, status, progress, error }) => {
        const isUploading = status === 'uploading';
        const hasFailed = status === 'failed' || status === 'canceled';
        return (
          <FileTile
            key={id}
            isSound={type.startsWith('audio/')}
            name={name}
            pictureUrl={url}
            isVideo={type.startsWith('video/')}
            state={hasFailed ? 'failed' : isUploading ? 'uploading' : 'ready'}
            status={error ?? words[status]}
            progress={progress / 100}
            onRemove={() => (isUploading ? onCancel : onRemove)(id)}
            removeLabel={
              isUploading ? communityMessagingCopy(locale, 'cancelUpload', { name }) : t('attachment.remove', { name })
            }
            onRetry={() => onRetry(id)}
            retryLabel={communityMessagingCopy(locale, 'retryUpload', { name })}
          />
        );
      })}
    </div>
  );
}
