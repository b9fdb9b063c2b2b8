import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { firstRules, type RadioCommunitySettings } from '../../records/communityTypeSettings.ts';
import { communityAdminCopy } from './communityAdminCopy.ts';
import { RulesField } from './RulesField.tsx';
import type { TypeDefaultsProps } from './TypeDefaultsGroup.tsx';

export function RadioDefaults({ settings, disabled, onChange }: TypeDefaultsProps<RadioCommunitySettings>) {
  const { t, locale } = useTranslation('common');
  const { t: tMessaging } = useTranslation('messaging');
  const copy = communityAdminCopy(locale);
  return (
    <>
      <div className="communities-settings-pair">
        <Field label={copy.defaultHost} disabled={disabled}>
          <Select
            options={[
              { value: 'host', label: copy.radioHost },
              { value: 'owner', label: tMessaging('role.owner') },
            ]}
            value={settings.defaultHostRole}
            onChange={defaultHostRole => onChange({ ...settings, defaultHostRole })}
          />
        </Field>
        <Field label={copy.scheduleVisibility} disabled={disabled}>
          <Select
            options={[
              { value: 'public', label: t('communityAdmin.everyone') },
              { value: 'members', label: t('communityAdmin.members') },
            ]}
            value={settings.scheduleVisibility}
            onChange={scheduleVisibility => onChange({ ...settings, scheduleVisibility })}
          />
        </Field>
      </div>
      <Field label={copy.scheduleTimezone} disabled={disabled}>
        <TextInput
          maxLength={64}
          value={settings.scheduleTimezone}
          onChange={scheduleTimezone => onChange({ ...settings, scheduleTimezone })}
        />
      </Field>
      <Checkbox
        label={copy.listenerChat}
        checked={settings.listenerChatEnabled}
        disabled={disabled}
        onChange={listenerChatEnabled => onChange({ ...settings, listenerChatEnabled })}
      />
      <RulesField
        label={copy.listenerRules}
        value={settings.listenerRules}
        first={firstRules.radio}
        firstWords={copy.firstListenerRules}
        disabled={disabled}
        onChange={listenerRules => onChange({ ...settings, listenerRules })}
      />
    </>
  );
}
