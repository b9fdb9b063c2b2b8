import { type SubmitEvent, useEffect, useMemo, useState } from 'react';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { keysOf } from '#core/values/keysOf.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { Switch } from '#ui/choices/Switch.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { useTypedAddress } from '#ui/fields/useTypedAddress.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SaveBar } from '#ui/layout/SaveBar.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { unsavedWork } from '../../unsaved/unsavedWork.ts';
import { useUnsavedWork } from '../../unsaved/useUnsavedWork.ts';
import type { OwnerSectionProps } from '../ownerSections.ts';
import { useSectionWays } from '../useSectionWays.ts';
import {
  longestInProfile,
  type OwnProfile,
  type ProfileSettings,
  profileSettings,
  toSettings,
} from './profileSettings.ts';

interface ProfileFormProps extends Pick<OwnerSectionProps, 'role' | 'mayChange' | 'onWork'> {
  profile: OwnProfile;
  /** Somebody else has changed the profile since. */
  onOutdated(): void;
  onSaved(profile: OwnProfile): void;
}

/** What outlives a restart. */
interface UnsavedProfile {
  readonly changes: Partial<ProfileSettings>;
  /** Of the profile that they were written for. */
  readonly revision: string;
}

/** What stands there as the person found it is the others' to change. */
function pickChanges(written: Partial<ProfileSettings>, profile: OwnProfile): Partial<ProfileSettings> {
  const changed = keysOf(written).filter(name => written[name] !== profile[name]);
  return Object.fromEntries(changed.map(name => [name, written[name]]));
}

/** Older businesses have an address without encryption, which others aren't led to. */
const isAddress = (website: string) =>
  website.trim() === '' || ['https:', 'http:'].includes(URL.parse(website)?.protocol ?? '');

/** What everybody reads about the business. What was typed stays until it is stored, whoever else changes the rest. */
export function ProfileForm({ profile, role, mayChange, onWork, onOutdated, onSaved }: ProfileFormProps) {
  const { t } = useTranslation('businessOwner');
  const { t: tCommon } = useTranslation('common');
  const explain = useCoreSocialError();
  const wayTo = useSectionWays(profile.organizationId, role);
  const showCategories = wayTo('categories');
  const showPresentation = wayTo('presentation');
  const stored = toSettings(profile);
  const workId = `${profile.organizationId} profile`;
  const unsaved = useShell().use(unsavedWork);
  const [left] = useState(() => unsaved.read<UnsavedProfile>(workId));
  const [written, setWritten] = useState(left?.changes ?? {});
  const [isSaving, setSaving] = useState(false);
  const [refusal, setRefusal] = useState(left && left.revision !== profile.revision ? t('settings.stale') : undefined);
  const settings = { ...stored, ...written };
  const work = useMemo((): UnsavedProfile | undefined => {
    const changes = pickChanges(written, profile);
    return keysOf(changes).length ? { changes, revision: profile.revision } : undefined;
  }, [written, profile]);
  const isDirty = work !== undefined;
  useUnsavedWork(workId, work);
  useEffect(() => onWork({ dirty: isDirty }), [onWork, isDirty]);

  function change(changes: Partial<ProfileSettings>) {
    setRefusal(undefined);
    setWritten(last => ({ ...last, ...changes }));
  }
  const bind = (name: keyof typeof longestInProfile) => ({
    value: settings[name],
    maxLength: longestInProfile[name],
    readOnly: !mayChange,
    onChange: (value: string) => change({ [name]: value }),
  });
  const website = useTypedAddress(settings.website, website => change({ website }));

  async function save(event: SubmitEvent) {
    event.preventDefault();
    if (isSaving || !isAddress(settings.website)) return;
    setSaving(true);
    setRefusal(undefined);
    onWork({ pending: true });
    const answer = await profileSettings.save(profile, settings);
    onWork({ pending: false });
    setSaving(false);
    if (answer.ok) {
      // What was typed meanwhile stays.
      setWritten(last => (last === written ? {} : last));
      onSaved(answer.data);
      pushToast(t('settings.saved'), 'success');
    } else if (answer.error.code === 'VERSION_CONFLICT') {
      setWritten(last => pickChanges(last, profile));
      onOutdated();
      setRefusal(t('settings.stale'));
    } else setRefusal(explain(answer.error, false, 'profileRefusal'));
  }

  return (
    <Form onSubmit={event => void save(event)}>
      <GroupHeading>{t('overview.step.profile')}</GroupHeading>
      <Field label={t('settings.name')} required>
        <TextInput {...bind('displayName')} required pattern=".*\S.*\S.*" />
      </Field>
      <Field label={t('settings.category')}>
        <TextInput {...bind('industry')} />
      </Field>
      <Field
        label={
          <>
            {t('settings.website')}{' '}
            {profile.domainVerified && settings.website === stored.website && (
              <Tag tone="success">{t('settings.verified')}</Tag>
            )}
          </>
        }
        error={isAddress(settings.website) ? undefined : t('settings.websiteFault')}
      >
        <TextInput {...bind('website')} {...website} inputMode="url" placeholder="https://" />
      </Field>
      <Field label={t('settings.handle')}>
        <TextInput value={`${serviceWebOrigin}/b/${profile.slug}`} readOnly onChange={() => {}} />
      </Field>
      <Field label={t('settings.about')}>
        <TextArea {...bind('about')} rows={3} />
      </Field>
      {mayChange && (
        <div className="business-owner-ways">
          {showCategories && <Button onClick={showCategories}>{t('settings.categories')}</Button>}
          {showPresentation && <Button onClick={showPresentation}>{t('settings.showcase')}</Button>}
        </div>
      )}
      <GroupHeading>{t('settings.visibility')}</GroupHeading>
      <Switch
        label={t('settings.showProducts')}
        checked={settings.showProducts}
        disabled={!mayChange}
        onChange={showProducts => change({ showProducts })}
      />
      <Switch
        label={t('settings.allowSharing')}
        checked={settings.allowSharing}
        disabled={!mayChange}
        onChange={allowSharing => change({ allowSharing })}
      />
      {(isDirty || refusal) && (
        <SaveBar tone={refusal ? 'danger' : undefined} message={refusal}>
          <Button
            kind="quiet"
            disabled={isSaving}
            onClick={() => {
              setWritten({});
              setRefusal(undefined);
            }}
          >
            {t('settings.discard')}
          </Button>
          <Button type="submit" kind="primary" busy={isSaving}>
            {tCommon('action.save')}
          </Button>
        </SaveBar>
      )}
    </Form>
  );
}
