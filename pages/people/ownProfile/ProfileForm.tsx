import { type ReactNode, type SubmitEvent, useState } from 'react';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Combobox } from '#ui/fields/Combobox.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { SaveBar } from '#ui/layout/SaveBar.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { longestProfileTexts } from '../records/profilePatch.ts';
import type { ProfileRecord } from '../records/profileRecord.ts';
import { profileService } from '../records/profileService.ts';
import { profileDraft, profileFields, toPatch, toTexts } from './profileDraft.ts';

interface ProfileFormProps {
  record: ProfileRecord;
  onSave: (record: ProfileRecord) => void;
}

const timezones = Intl.supportedValuesOf('timeZone').map(value => ({ value, label: value.replaceAll('_', ' ') }));

/** What the signed-in person says of themselves. */
export function ProfileForm({ record, onSave }: ProfileFormProps) {
  const { use, userId } = useShell();
  const { t } = useSettingsTranslation();
  const draft = use(profileDraft);
  const written = useStoreValue(draft);
  const [isSaving, setSaving] = useState(false);
  const stored = toTexts(record);
  const texts = { ...stored, ...written };
  const isChanged = profileFields.some(field => texts[field] !== stored[field]);
  const bind = (field: (typeof profileFields)[number]) => ({
    value: texts[field],
    onChange: (value: string) => draft.update(last => ({ ...last, [field]: value })),
  });

  async function save(event: SubmitEvent) {
    event.preventDefault();
    if (isSaving) return;
    setSaving(true);
    const answer = await profileService.updateCurrentProfile(toPatch(written), { expectedUserId: userId });
    setSaving(false);
    if (!answer.ok) return pushFailure(answer.error);
    // What was written meanwhile stays.
    if (draft.getSnapshot() === written) draft.set({});
    onSave(answer.data);
  }

  return (
    <form className="people-profile-form" onSubmit={event => void save(event)}>
      <Group id="settings-profile-identity" title={t('profile.public.title')} hint={t('profile.public.intro')}>
        <Field label={t('profile.displayName')} required>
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
        <Field label={t('profile.bio')} hint={`${texts.bio.length}/${longestProfileTexts.bio}`}>
          <TextArea
            {...bind('bio')}
            rows={3}
            maxLength={longestProfileTexts.bio}
            placeholder={t('profile.placeholder.bio')}
          />
        </Field>
      </Group>
      <Group title={t('profile.details.extra')} hint={t('profile.details.extraHint')}>
        <Field label={t('profile.tags')} hint={t('profile.tagsHint')}>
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
      {isChanged && (
        <SaveBar message={t('profile.saveStatusHint')}>
          <Button kind="quiet" disabled={isSaving} onClick={() => draft.set({})}>
            {t('profile.discardChanges')}
          </Button>
          <Button type="submit" kind="primary" busy={isSaving} disabled={!texts.displayName.trim()}>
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
