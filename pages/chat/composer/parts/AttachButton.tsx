import { useRef } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { FileInput } from '#ui/fields/FileInput.tsx';

const types = 'image/png,image/jpeg,image/webp,image/gif,video/mp4,video/webm';

/** Asks for pictures and videos. */
export function AttachButton({ onChoose }: { onChoose: (files: Iterable<File>) => void }) {
  const { t } = useTranslation('messaging');
  const chooser = useRef<HTMLInputElement>(null);
  return (
    <>
      <IconButton icon="plus" label={t('channel.attach')} onClick={() => chooser.current?.click()} />
      <FileInput ref={chooser} accept={types} multiple onChoose={onChoose} />
    </>
  );
}
