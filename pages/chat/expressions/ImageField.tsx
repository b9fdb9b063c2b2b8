import { useRef } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';

interface ImageFieldProps {
  file: File | undefined;
  onChoose: (file: File | undefined) => void;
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
      <input
        ref={chooser}
        type="file"
        accept="image/png,image/jpeg,image/webp,image/gif"
        aria-label={t('expression.image')}
        hidden
        onChange={({ currentTarget }) => {
          onChoose(currentTarget.files?.[0]);
          // The same file may be chosen again.
          currentTarget.value = '';
        }}
      />
    </Field>
  );
}
