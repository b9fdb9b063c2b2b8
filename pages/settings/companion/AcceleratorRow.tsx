import { type KeyboardEvent, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { formatShortcutLabel } from '#shell/keyboard/formatShortcutLabel.ts';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { readAccelerator, showAccelerator } from './accelerator.ts';

interface AcceleratorRowProps {
  label: string;
  hint: string;
  value: string;
  onChange(accelerator: string): void;
}

/** Takes the next keys that are pressed. They then work from every other application too. */
export function AcceleratorRow({ label, hint, value, onChange }: AcceleratorRowProps) {
  const { t, locale } = useTranslation('common');
  const [isRecording, setRecording] = useState(false);

  function record(event: KeyboardEvent) {
    event.preventDefault();
    event.stopPropagation();
    if (event.key === 'Escape') return setRecording(false);
    const accelerator = readAccelerator(event.nativeEvent);
    if (!accelerator) return;
    setRecording(false);
    onChange(accelerator);
  }
  const keys = formatShortcutLabel(locale, showAccelerator(value));
  return (
    <SettingRow
      label={label}
      hint={hint}
      control={
        <Button
          kind={isRecording ? 'soft' : 'default'}
          aria-label={t('desktop.shortcuts.editable', { action: label, keys })}
          onClick={() => setRecording(true)}
          onBlur={() => setRecording(false)}
          onKeyDown={isRecording ? record : undefined}
        >
          {isRecording ? t('desktop.shortcuts.press') : keys}
        </Button>
      }
    />
  );
}
