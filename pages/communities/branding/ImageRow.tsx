import { useRef } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { FileInput } from '#ui/fields/FileInput.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';

interface ImageRowProps {
  label: string;
  hint: string;
  /** What the button says: another word once there is an image. */
  verb: string;
  image: File | string | null;
  disabled?: boolean | undefined;
  /** Without a file it does without the image. */
  onChoose(file?: File): void;
}

/** Lets people choose a picture from their computer, or do without one. */
export function ImageRow({ label, hint, verb, image, disabled, onChoose }: ImageRowProps) {
  const { t } = useTranslation('common');
  const input = useRef<HTMLInputElement>(null);
  const button = useRef<HTMLButtonElement>(null);
  return (
    <SettingRow
      label={label}
      hint={image instanceof File ? image.name : hint}
      control={
        <>
          {image && (
            <Button
              kind="quiet"
              disabled={disabled}
              aria-label={`${t('action.remove')}: ${label}`}
              onClick={() => {
                onChoose();
                // This button goes with the image.
                button.current?.focus();
              }}
            >
              {t('action.remove')}
            </Button>
          )}
          <Button ref={button} icon="image" disabled={disabled} onClick={() => input.current?.click()}>
            {verb}
          </Button>
          <FileInput
            ref={input}
            accept="image/png,image/jpeg,image/webp"
            label={label}
            onChoose={([file]) => onChoose(file)}
          />
        </>
      }
    />
  );
}
