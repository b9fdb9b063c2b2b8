/*
 * Draws the choice of audience and a switch for each part of the profile, with the settings in the
 * profile privacy service as their only source. A change sends just the fields that differ, and
 * useReport tells how it went. Since no choice is kept in the component, a refused one has nothing
 * to undo here. The one local state marks a change of audience that is under way.
 */
import { type ReactNode, useState } from 'react';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import type { ProfilePrivacySettings } from '../privacy/profilePrivacy.ts';
import { profilePrivacyService } from '../privacy/profilePrivacyService.ts';
import { SearchIndexingPreferenceField } from './SearchIndexingPreferenceField.tsx';
import { useReport } from './useReport.ts';

/**
 * Each row holds the stored value, the text of the option and the hint below the field, and is
 * read by position. Every visibility that the settings can hold needs a row, because the hint is
 * looked up without a fallback.
 */
const audiences = [
  ['everyone', 'privacy.option.everyone', 'privacy.visibilityStrong.public'],
  ['shared_communities', 'privacy.option.sharedCommunities', 'privacy.visibilityStrong.sharedCommunities'],
  ['friends', 'privacy.option.friendsOnly', 'privacy.visibilityStrong.friendsOnly'],
] as const;
/**
 * A name serves as the field that is read, the field that is sent and the middle of the text keys:
 * showMedia leads to privacy.showMedia.label and privacy.showMedia.hint. The switches appear in
 * this order.
 */
const parts = [
  'showActivity',
  'showLocation',
  'showTimezone',
  'showMedia',
  'showAudio',
  'showCommunities',
  'showFriends',
  'showFollows',
] as const;

/** Who sees the profile, and what they find there. What else others see of the person stands between. */
export function ProfileVisibility({ children }: { children: ReactNode }) {
  const { t } = useSettingsTranslation();
  const service = useShell().use(profilePrivacyService);
  const settings = useStoreValue(service);
  const [isChangingAudience, setChangingAudience] = useState(false);
  const report = useReport();
  const updateProfilePrivacy = (changes: Partial<ProfilePrivacySettings>) =>
    report(service.updateOwn(changes), 'toast.profilePrivacyUpdated');

  return (
    <>
      <section id="privacy-visibility">
        <h3>{t('privacy.visibility.title')}</h3>
        <SettingRow
          label={t('privacy.profileAudience.label')}
          hint={t(audiences.find(([value]) => value === settings.visibility)![2])}
          control={
            <Select
              aria-label={t('privacy.profileAudience.label')}
              value={settings.visibility}
              disabled={isChangingAudience}
              options={audiences.map(([value, label]) => ({ value, label: t(label) }))}
              onChange={async visibility => {
                // Until the answer is in, the select is disabled and the search engine field is
                // told that the profile isn't public, even on the way to "everyone".
                setChangingAudience(true);
                await updateProfilePrivacy({ visibility });
                // A refusal gets here too, because report answers it with undefined instead of
                // throwing.
                setChangingAudience(false);
              }}
            />
          }
        />
        <SearchIndexingPreferenceField isPublic={settings.visibility === 'everyone' && !isChangingAudience} />
        {children}
      </section>
      <section aria-label={t('privacy.publicVisibility.aria')}>
        <h3>{t('privacy.publicVisibility.title')}</h3>
        <p>{t('privacy.publicVisibility.hint')}</p>
        {parts.map(part => (
          <Switch
            key={part}
            label={t(`privacy.${part}.label`)}
            hint={t(`privacy.${part}.hint`)}
            checked={settings[part]}
            onChange={isShown => void updateProfilePrivacy({ [part]: isShown })}
          />
        ))}
      </section>
    </>
  );
}
