import { useRef } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { FileInput } from '#ui/fields/FileInput.tsx';

const usualTypes = 'image/png,image/jpeg,image/webp,image/gif,video/mp4,video/webm';

interface AttachButtonProps {
  label?: string | undefined;
  accept?: string | undefined;
  onChoose(files: Iterable<File>): void;
}

/** Asks for pictures and videos. */
export function AttachButton({ label, accept = usualTypes, onChoose }: AttachButtonProps) {
  const { t } = useTranslation('messaging');
  const chooser = useRef<HTMLInputElement>(null);
  return (
    <>
      <IconButton icon="plus" label={label ?? t('channel.attach')} onClick={() => chooser.current?.click()} />
      <FileInput ref={chooser} accept={accept} multiple onChoose={onChoose} />
    </>
  );
}
