import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FileTile } from '#ui/media/FileTile.tsx';
import type { FilePreview } from '../files/fileService.ts';
import './StagedFileList.css';

interface StagedFileListProps {
  files: readonly FilePreview[];
  onRemove: (id: string) => void;
}

/** The files of a message that is being written. */
export function StagedFileList({ files, onRemove }: StagedFileListProps) {
  const { t } = useTranslation('messaging');
  if (!files.length) return null;
  return (
    <div className="chat-staged-files">
      {files.map(({ id, name: fileName, type, url, file }) => {
        const isSound = type.startsWith('audio/');
        // Nobody has named what they have just spoken.
        const name = isSound ? t('redesign.voice') : fileName;
        return (
          <FileTile
            key={id}
            name={name}
            pictureUrl={url}
            content={file}
            isSound={isSound}
            isVideo={type.startsWith('video/')}
            removeLabel={t('attachment.remove', { name })}
            onRemove={() => onRemove(id)}
          />
        );
      })}
    </div>
  );
}
