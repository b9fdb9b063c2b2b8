import { useRef } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { FileInput } from '#ui/fields/FileInput.tsx';

interface GroupPhotoButtonsProps {
  kind?: 'default' | 'quiet';
  hasPhoto: boolean;
  /** Null takes it away. */
  onChange(photo: File | null): unknown;
}

/** Choose the photo of a group, and take it away. */
export function GroupPhotoButtons({ kind = 'default', hasPhoto, onChange }: GroupPhotoButtonsProps) {
  const { t } = useTranslation('messaging');
  const chooser = useRef<HTMLInputElement>(null);
  return (
    <>
      <Button size="s" kind={kind} icon="image" onClick={() => chooser.current?.click()}>
        {t('group.photo')}
      </Button>
      {hasPhoto && (
        <Button size="s" kind="quiet" onClick={() => onChange(null)}>
          {t('group.removePhoto')}
        </Button>
      )}
      <FileInput
        ref={chooser}
        accept="image/png,image/jpeg,image/webp"
        label={t('group.photo')}
        onChoose={([photo]) => void onChange(photo)}
      />
    </>
  );
}
