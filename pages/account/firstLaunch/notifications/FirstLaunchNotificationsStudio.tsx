import { settingsService } from '#core/settings/settingsService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { QuietHours } from '#notifications/preferences/QuietHours.tsx';
import { ThisComputer } from '#notifications/preferences/ThisComputer.tsx';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { deviceNotifications } from './deviceNotifications.ts';
import { categories, findPreset, presetNames, presets } from './presets.ts';
import './FirstLaunchNotificationsStudio.css';

/** The same choices as in the settings, so that people find them there again. */
export function FirstLaunchNotificationsStudio() {
  const { t } = useTranslation('firstLaunch');
  const { t: tSettings } = useSettingsTranslation();
  const settings = useStoreValue(settingsService, ({ notificationSettings }) => notificationSettings);
  const change = settingsService.updateNotificationSettings;
  const preset = findPreset(settings);
  const isOff = !settings.enabled;
  return (
    <>
      <ChoiceCards
        label={t('notifications.presetLegend')}
        disabled={isOff}
        value={preset}
        onChange={name => void change(presets[name])}
        options={presetNames.map(value => ({
          value,
          label: t(`notifications.preset.${value}`),
          hint: t(`notifications.preset.${value}Hint`),
        }))}
      />
      <section>
        <GroupHeading action={!preset && <small>{t('notifications.preset.custom')}</small>}>
          {t('notifications.categoryLegend')}
        </GroupHeading>
        <div className="account-notification-kinds">
          {categories.map(category => (
            <Switch
              key={category}
              label={tSettings(`notifications.pref.${category}.label`)}
              disabled={isOff}
              checked={settings[category]}
              onChange={isOn => void change({ [category]: isOn })}
            />
          ))}
        </div>
      </section>
      <section className="account-setup-switches">
        <GroupHeading>{t('notifications.focusLegend')}</GroupHeading>
        <Switch
          label={tSettings('notifications.dnd')}
          hint={tSettings('notifications.dndHint')}
          checked={settings.muted}
          onChange={muted => void change({ muted })}
        />
        <QuietHours hours={settings.quietHours} disabled={false} onChange={quietHours => void change({ quietHours })} />
      </section>
      <div className="account-setup-switches">
        <ThisComputer
          settings={settings}
          notifications={deviceNotifications}
          onChange={changes => void change(changes)}
        />
        <Switch
          label={tSettings('notifications.enableAll')}
          hint={tSettings('notifications.masterHint')}
          checked={settings.enabled}
          onChange={enabled => void change({ enabled })}
        />
      </div>
    </>
  );
}
