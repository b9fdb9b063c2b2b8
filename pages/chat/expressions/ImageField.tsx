import { useRef } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { FileInput } from '#ui/fields/FileInput.tsx';

interface ImageFieldProps {
  file: File | undefined;
  onChoose: (file: File) => void;
  disabled: boolean;
}

/** Asks for the picture of an emoji or a sticker. */
export function ImageField({ file, onChoose, disabled }: ImageFieldProps) {
  const { t } = useTranslation('community');
  const chooser = useRef<HTMLInputElement>(null);
  return (
    <Field label={t('expression.image')} disabled={disabled}>
      <Button icon="image" disabled={disabled} onClick={() => chooser.current?.click()}>
        {file?.name ?? t('expression.chooseImage')}
      </Button>
      <FileInput
        ref={chooser}
        accept="image/png,image/jpeg,image/webp,image/gif"
        label={t('expression.image')}
        onChoose={([chosen]) => onChoose(chosen)}
      />
    </Field>
  );
}
