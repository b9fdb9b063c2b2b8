import { useEffect } from 'react';
import { settingsService } from '#core/settings/settingsService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { offerNotifications } from '#notifications/inbox/notificationPermission.ts';
import { NOTIFICATION_PREFERENCE_ROWS } from '#notifications/preferences/notificationPreferenceRows.ts';
import { QuietHours } from '#notifications/preferences/QuietHours.tsx';
import { ThisComputer } from '#notifications/preferences/ThisComputer.tsx';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { nativeNotificationService } from '#notifications/toasts/nativeNotificationService.ts';
import { RewardNotificationPreferencesPanel } from '#people/rewards/RewardNotificationPreferencesPanel.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { JumpLinks } from '../dialog/JumpLinks.tsx';
import { reportSaved } from '../dialog/reportSaved.ts';
import { settingsPersistence } from '../dialog/settingsPersistence.ts';
import { mentionChoices } from './mentionChoices.ts';
import { MutedPlaces } from './parts/MutedPlaces.tsx';
import { tellRefusal } from './tellRefusal.ts';

type Changes = Parameters<typeof settingsService.updateNotificationSettings>[0];

const audiences = [
  ['everyone', 'mentions.settings.everyone'],
  ['following_friends', 'mentions.settings.followingFriends'],
  ['nobody', 'mentions.settings.nobody'],
] as const;

const sections = {
  'notifications-runtime': 'notifications.deviceGroup',
  'notifications-quiet': 'notifications.enableQuiet.label',
  'notifications-categories': 'notifications.categories.title',
  'notifications-muted': 'notifications.muted.title',
} as const;

export function NotificationsPage() {
  const { t } = useSettingsTranslation();
  const shell = useShell();
  const settings = useStoreValue(settingsService, ({ notificationSettings }) => notificationSettings);
  const policy = shell.use(notificationPolicyStateService);
  const isMuted = useStoreValue(policy, ({ doNotDisturb }) => doNotDisturb);
  useEffect(() => offerNotifications(shell, 'notification_settings_opened'), [shell]);

  function updateNotificationPreferences(changes: Changes) {
    settingsService.updateNotificationSettings(changes);
    void reportSaved('toast.notificationPrefSaved');
  }
  async function changeMentions(changes: Pick<Changes, 'mentionAudience' | 'mentionInAppDesktop' | 'mentionEmail'>) {
    const isTaken = await shell.use(mentionChoices).change(changes);
    if (isTaken) void reportSaved('toast.notificationPrefSaved');
    else if (isTaken === false) await tellRefusal();
  }
  const hasFailed = useStoreValue(settingsPersistence, ({ account }) => account === 'failed');
  const isOff = !settings.enabled;

  return (
    <>
      <JumpLinks to={sections} />
      <section>
        <Switch
          label={t('notifications.enableAll')}
          hint={t('notifications.masterHint')}
          checked={settings.enabled}
          onChange={enabled => updateNotificationPreferences({ enabled })}
        />
        <Switch
          label={t('notifications.dnd')}
          hint={t('notifications.dndHint')}
          disabled={isOff}
          checked={isMuted}
          onChange={muted => {
            policy.setDoNotDisturb(muted);
            void reportSaved('toast.notificationPrefSaved');
          }}
        />
        <Switch
          label={t('notifications.mentionsOnly.label')}
          hint={t('notifications.mentionsOnly.hint')}
          disabled={isOff}
          checked={settings.mentionsOnly}
          onChange={mentionsOnly => updateNotificationPreferences({ mentionsOnly })}
        />
      </section>
      <ThisComputer
        settings={settings}
        notifications={shell.use(nativeNotificationService)}
        onChange={updateNotificationPreferences}
      />
      <QuietHours
        hours={settings.quietHours}
        disabled={isOff}
        onChange={quietHours => updateNotificationPreferences({ quietHours })}
      />
      <section id="notifications-categories">
        <h3>{t('notifications.categories.title')}</h3>
        <p>{t('notifications.categories.hint')}</p>
        {NOTIFICATION_PREFERENCE_ROWS.map(key => (
          <Switch
            key={key}
            label={t(`notifications.pref.${key}.label`)}
            hint={t(`notifications.pref.${key}.description`)}
            disabled={isOff}
            checked={settings[key]}
            onChange={isOn => updateNotificationPreferences({ [key]: isOn })}
          />
        ))}
        <p>{t('notifications.securityLocked')}</p>
      </section>
      <section>
        <h3>{t('mentions.settings.section')}</h3>
        <SettingRow
          label={t('mentions.settings.title')}
          hint={t('mentions.settings.note')}
          control={
            <Select
              aria-label={t('mentions.settings.title')}
              value={settings.mentionAudience}
              options={audiences.map(([value, key]) => ({ value, label: t(key) }))}
              onChange={mentionAudience => void changeMentions({ mentionAudience })}
            />
          }
        />
        <Switch
          label={t('mentions.settings.inAppDesktop')}
          checked={settings.mentionInAppDesktop}
          onChange={mentionInAppDesktop => void changeMentions({ mentionInAppDesktop })}
        />
        <Switch
          label={t('mentions.settings.email')}
          checked={settings.mentionEmail}
          onChange={mentionEmail => void changeMentions({ mentionEmail })}
        />
      </section>
      <section>
        <h3>{t('notifications.accountGroup')}</h3>
        {hasFailed && <p role="status">{t('persistence.accountFailure')}</p>}
        {/* Nobody sends summaries yet, so the choice between them would promise too much. */}
        <Switch
          label={t('notifications.digest.quietLabel')}
          hint={t('notifications.digest.quietHint')}
          disabled={isOff}
          checked={settings.digestMode !== 'off'}
          onChange={isQuiet => updateNotificationPreferences({ digestMode: isQuiet ? 'daily_placeholder' : 'off' })}
        />
        <Switch
          label={t('notifications.pref.messagePreview.label')}
          hint={t('notifications.pref.messagePreview.description')}
          checked={settings.showMessagePreview}
          onChange={showMessagePreview => updateNotificationPreferences({ showMessagePreview })}
        />
      </section>
      <MutedPlaces
        letsMentionsThrough={settings.allowMentionsFromMutedScopes}
        onChange={allowMentionsFromMutedScopes => updateNotificationPreferences({ allowMentionsFromMutedScopes })}
      />
      <RewardNotificationPreferencesPanel />
    </>
  );
}
