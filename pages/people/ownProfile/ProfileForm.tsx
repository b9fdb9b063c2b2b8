import { type ReactNode, type SubmitEvent, useMemo, useState } from 'react';
import { accountActivityService } from '#account/activity/accountActivityService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { writeUsed } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useSettingsDraft } from '#settings/dialog/settingsDrafts.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Combobox } from '#ui/fields/Combobox.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SaveBar } from '#ui/layout/SaveBar.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { findPatchFault, longestProfileTexts } from '../records/profilePatch.ts';
import type { ProfileRecord } from '../records/profileRecord.ts';
import { profileService } from '../records/profileService.ts';
import { keepChanges, type ProfileTexts, type profileFields, toPatch, toTexts } from './profileTexts.ts';

interface ProfileFormProps {
  record: ProfileRecord;
  onSave: (record: ProfileRecord) => void;
}

/** The platform's list lacks some that accounts begin with, such as "UTC". */
const listTimezones = (stored: string) =>
  [...new Set([stored, ...Intl.supportedValuesOf('timeZone')])]
    .filter(Boolean)
    .map(value => ({ value, label: value.replaceAll('_', ' ') }));

/** What the signed-in person says of themselves. */
export function ProfileForm({ record, onSave }: ProfileFormProps) {
  const { userId } = useShell();
  const { t } = useSettingsTranslation();
  const { t: tProfile, locale } = useTranslation('profile');
  const [written = {}, change] = useSettingsDraft<Partial<ProfileTexts>>('profile');
  const [isSaving, setSaving] = useState(false);
  const stored = toTexts(record, locale);
  const texts = { ...stored, ...written };
  const areTagsWrong = written.tags !== undefined && findPatchFault(toPatch({ tags: written.tags })) !== undefined;
  const timezones = useMemo(() => listTimezones(record.timezone ?? ''), [record.timezone]);
  const bind = (field: (typeof profileFields)[number]) => ({
    value: texts[field],
    onChange: (value: string) => change(last => keepChanges({ ...last, [field]: value }, stored)),
  });

  async function saveProfileDraft(event: SubmitEvent) {
    event.preventDefault();
    if (isSaving) return;
    setSaving(true);
    const answer = await profileService.updateCurrentProfile(toPatch(written), { expectedUserId: userId });
    setSaving(false);
    if (!answer.ok) return pushFailure(answer.error, 'updateRefusal', tProfile('refusal.PROFILE_UPDATE_FAILED'));
    // What was written meanwhile stays.
    change(last => last && keepChanges(last, { ...toTexts(answer.data, locale), ...written }));
    accountActivityService.recordActivity({ type: 'profile_updated', userId });
    onSave(answer.data);
    pushToast(t('toast.profileSaved'), 'success');
  }

  function discardProfileDraft() {
    change(() => undefined);
    pushToast(t('toast.profileDiscarded'));
  }

  return (
    <form className="people-profile-form" onSubmit={event => void saveProfileDraft(event)}>
      <Group id="settings-profile-identity" title={t('profile.public.title')} hint={t('profile.public.intro')}>
        <Field
          label={t('profile.displayName')}
          error={!texts.displayName.trim() && t('profile.displayNameFault')}
          required
        >
          <TextInput
            {...bind('displayName')}
            maxLength={longestProfileTexts.displayName}
            placeholder={t('profile.placeholder.displayName')}
          />
        </Field>
        <Field label={t('profile.statusMessage')}>
          <TextInput
            {...bind('statusText')}
            maxLength={longestProfileTexts.statusText}
            placeholder={t('profile.placeholder.statusMessage')}
          />
        </Field>
        <Field label={t('profile.bio')} hint={writeUsed(texts.bio.length, longestProfileTexts.bio, locale)}>
          <TextArea
            {...bind('bio')}
            rows={3}
            maxLength={longestProfileTexts.bio}
            placeholder={t('profile.placeholder.bio')}
          />
        </Field>
      </Group>
      <Group title={t('profile.details.extra')} hint={t('profile.details.extraHint')}>
        <Field label={t('profile.tags')} hint={t('profile.tagsHint')} error={areTagsWrong && t('profile.tagsFault')}>
          <TextInput {...bind('tags')} placeholder={t('profile.placeholder.tags')} />
        </Field>
        <Field label={t('profile.location')}>
          <TextInput
            {...bind('location')}
            maxLength={longestProfileTexts.location}
            placeholder={t('profile.placeholder.location')}
          />
        </Field>
        <Field label={t('profile.timezone')}>
          <Combobox
            options={timezones}
            value={texts.timezone || null}
            placeholder={t('profile.placeholder.timezone')}
            onChange={timezone => bind('timezone').onChange(timezone ?? '')}
          />
        </Field>
        <Field label={t('profile.preferredLanguage')}>
          <TextInput
            {...bind('preferredLanguage')}
            maxLength={longestProfileTexts.preferredLanguage}
            placeholder={t('profile.placeholder.preferredLanguage')}
          />
        </Field>
      </Group>
      {Object.keys(written).length > 0 && (
        <SaveBar message={t('profile.saveStatusHint')}>
          <Button kind="quiet" disabled={isSaving} onClick={discardProfileDraft}>
            {t('profile.discardChanges')}
          </Button>
          <Button type="submit" kind="primary" busy={isSaving} disabled={!texts.displayName.trim() || areTagsWrong}>
            {t(isSaving ? 'profile.saving' : 'profile.saveProfile')}
          </Button>
        </SaveBar>
      )}
    </form>
  );
}

interface GroupProps {
  id?: string;
  title: string;
  hint: string;
  children: ReactNode;
}

const Group = ({ id, title, hint, children }: GroupProps) => (
  <section id={id}>
    <GroupHeading hint={hint}>{title}</GroupHeading>
    {children}
  </section>
);
