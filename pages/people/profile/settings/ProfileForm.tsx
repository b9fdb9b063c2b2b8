import { type SubmitEvent, useState } from 'react';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { SaveBar } from '#ui/layout/SaveBar.tsx';
import { longestProfileTexts, mostProfileTags } from '../../records/profilePatch.ts';
import type { ProfileRecord } from '../../records/profileRecord.ts';
import { profileService } from '../../records/profileService.ts';

interface ProfileFormProps {
  profile: ProfileRecord;
  onSaved(profile: ProfileRecord): void;
}

const readTags = (text: string) =>
  text
    .split(',')
    .map(tag => tag.trim())
    .filter(Boolean)
    .slice(0, mostProfileTags);

const toTexts = ({ displayName, bio, location = '', tags }: ProfileRecord) => ({
  ...{ displayName, bio, location },
  tags: tags.join(', '),
});
type Texts = ReturnType<typeof toTexts>;

export function ProfileForm({ profile, onSaved }: ProfileFormProps) {
  const { t } = useSettingsTranslation();
  const explain = useCoreSocialError();
  const [typed, setTyped] = useState<Partial<Texts>>({});
  const [isSaving, setSaving] = useState(false);
  const [refusal, setRefusal] = useState<string>();
  const stored = toTexts(profile);
  const texts = { ...stored, ...typed };
  const isChanged = (Object.keys(typed) as (keyof Texts)[]).some(name => texts[name] !== stored[name]);
  const write = (name: keyof Texts) => (text: string) => setTyped(last => ({ ...last, [name]: text }));

  async function save(event: SubmitEvent) {
    event.preventDefault();
    setSaving(true);
    setRefusal(undefined);
    const patch = { ...texts, tags: readTags(texts.tags) };
    const answer = await profileService.updateCurrentProfile(patch, { expectedUserId: profile.id });
    setSaving(false);
    if (!answer.ok) return setRefusal(explain(answer.error));
    setTyped({});
    onSaved(answer.data);
  }
  return (
    <form id="settings-profile" className="people-profile-form" onSubmit={event => void save(event)}>
      <Field label={t('profile.displayName')} required>
        <TextInput
          value={texts.displayName}
          onChange={write('displayName')}
          maxLength={longestProfileTexts.displayName}
          placeholder={t('profile.placeholder.displayName')}
        />
      </Field>
      <Field label={t('profile.bio')}>
        <TextArea
          value={texts.bio}
          onChange={write('bio')}
          maxLength={longestProfileTexts.bio}
          placeholder={t('profile.placeholder.bio')}
        />
      </Field>
      <Field label={t('profile.location')}>
        <TextInput
          value={texts.location}
          onChange={write('location')}
          maxLength={longestProfileTexts.location}
          placeholder={t('profile.placeholder.location')}
        />
      </Field>
      <Field label={t('profile.tags')} hint={t('profile.tagsHint')}>
        <TextInput value={texts.tags} onChange={write('tags')} placeholder={t('profile.placeholder.tags')} />
      </Field>
      <SaveBar tone={refusal ? 'danger' : undefined} message={refusal ?? (isChanged && t('profile.saveStatusHint'))}>
        <Button type="submit" kind="primary" busy={isSaving} disabled={!isChanged || !texts.displayName.trim()}>
          {t('profile.saveProfile')}
        </Button>
      </SaveBar>
    </form>
  );
}
