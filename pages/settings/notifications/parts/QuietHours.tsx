import type { NotificationSettings } from '#core/settings/settingsDocument.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { Switch } from '#ui/choices/Switch.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';

type Hours = NotificationSettings['quietHours'];

interface QuietHoursProps {
  hours: Hours;
  disabled: boolean;
  onChange: (changes: Partial<Hours>) => void;
}

const times = [
  ['startTime', 'notifications.startTime', 'notifications.startTimeHint'],
  ['endTime', 'notifications.endTime', 'notifications.endTimeHint'],
] as const;

const scopes = [
  ['all_notifications', 'notifications.applyTo.all'],
  ['normal_messages_only', 'notifications.applyTo.normalOnly'],
  ['sounds_only', 'notifications.applyTo.soundsOnly'],
] as const;

export function QuietHours({ hours, disabled, onChange }: QuietHoursProps) {
  const { t } = useSettingsTranslation();
  return (
    <section aria-label={t('notifications.quiet.aria')}>
      <Switch
        label={t('notifications.enableQuiet.label')}
        hint={t('notifications.enableQuiet.hint')}
        disabled={disabled}
        checked={hours.enabled}
        onChange={enabled => onChange({ enabled })}
      />
      {hours.enabled && !disabled && (
        <>
          {times.map(([field, label, hint]) => (
            <SettingRow
              key={field}
              label={t(label)}
              hint={t(hint)}
              control={
                <TextInput
                  type="time"
                  className="settings-time"
                  aria-label={t(label)}
                  value={hours[field]}
                  // An unfinished time is empty.
                  onChange={time => time && onChange({ [field]: time })}
                />
              }
            />
          ))}
          <SettingRow
            label={t('notifications.applyTo.label')}
            hint={t('notifications.applyTo.hint')}
            control={
              <Select
                aria-label={t('notifications.applyTo.label')}
                value={hours.applyTo}
                options={scopes.map(([value, key]) => ({ value, label: t(key) }))}
                onChange={applyTo => onChange({ applyTo })}
              />
            }
          />
          <Switch
            label={t('notifications.allowMentionsQuiet.label')}
            hint={t('notifications.allowMentionsQuiet.hint')}
            checked={hours.allowMentions}
            onChange={allowMentions => onChange({ allowMentions })}
          />
          <p>{t('notifications.quietTimezoneHint')}</p>
        </>
      )}
    </section>
  );
}
