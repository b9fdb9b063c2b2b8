import { writeUsed } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { SettingsGroup } from './SettingsGroup.tsx';
import type { SettingsGroupProps } from './settingsDraft.ts';

const longestName = 80;
const longestDescription = 500;

export function IdentityGroup({ draft, disabled, onChange }: SettingsGroupProps) {
  const { t, locale } = useTranslation('common');
  return (
    <SettingsGroup
      part="identity"
      title={t('communitySettings.identity')}
      hint={t('communitySettings.identityDescription')}
    >
      <Field
        label={t('communitySettings.name')}
        hint={writeUsed(draft.name.trim().length, longestName, locale)}
        required
        disabled={disabled}
      >
        <TextInput maxLength={longestName} value={draft.name} onChange={name => onChange({ name })} />
      </Field>
      <Field
        label={t('communitySettings.description')}
        hint={writeUsed(draft.description.length, longestDescription, locale)}
        disabled={disabled}
      >
        <TextArea
          rows={4}
          maxLength={longestDescription}
          placeholder={t('communitySettings.descriptionPlaceholder')}
          value={draft.description}
          onChange={description => onChange({ description })}
        />
      </Field>
    </SettingsGroup>
  );
}
