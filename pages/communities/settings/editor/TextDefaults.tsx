import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { NumberInput } from '#ui/fields/NumberInput.tsx';
import type { TextCommunitySettings } from '../../records/communityTypeSettings.ts';
import type { TypeDefaultsProps } from './TypeDefaultsGroup.tsx';

export function TextDefaults({ settings, disabled, onChange }: TypeDefaultsProps<TextCommunitySettings>) {
  const { t } = useTranslation('common');
  return (
    <>
      <Checkbox
        label={t('communitySettings.allowAttachments')}
        checked={settings.attachmentsEnabled}
        disabled={disabled}
        onChange={attachmentsEnabled => onChange({ ...settings, attachmentsEnabled })}
      />
      <Checkbox
        label={t('communitySettings.allowReactions')}
        checked={settings.reactionsEnabled}
        disabled={disabled}
        onChange={reactionsEnabled => onChange({ ...settings, reactionsEnabled })}
      />
      <Field label={t('communitySettings.maxMessageLength')} disabled={disabled} className="communities-settings-short">
        <NumberInput
          min={250}
          max={4_000}
          step={250}
          value={settings.maxMessageLength}
          onChange={maxMessageLength => maxMessageLength && onChange({ ...settings, maxMessageLength })}
        />
      </Field>
    </>
  );
}
