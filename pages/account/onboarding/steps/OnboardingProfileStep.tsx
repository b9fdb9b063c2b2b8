import { useState } from 'react';
import { buildPublicUrl, previewPublicProfileLink } from '#core/identifiers/publicAddress.ts';
import { PUBLIC_HANDLE_MAX_LENGTH, suggestPublicHandles } from '#core/identifiers/publicIdentifier.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Chip } from '#ui/choices/Chip.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { StepHeading } from '../../setup/StepHeading.tsx';
import type { Onboarding } from '../flow/useOnboarding.ts';

const someProfile = `${buildPublicUrl({ kind: 'profile', handle: '' }).replace('https://', '')}…`;

/** How others will see the person. The photo is chosen on the card beside it. */
export function OnboardingProfileStep({ onboarding }: { onboarding: Onboarding }) {
  const { t } = useTranslation('common');
  const { t: tAuth } = useTranslation('auth');
  const { draft, availability } = onboarding;
  const { profile } = draft;
  const [isHandleChosen, setHandleChosen] = useState(profile.username.trim() !== '');
  const write = (changes: Partial<typeof profile>) => onboarding.change({ profile: { ...profile, ...changes } });

  function rename(displayName: string) {
    const username = (!isHandleChosen && suggestPublicHandles(displayName)[0]) || profile.username;
    write({ displayName, username });
  }
  function chooseHandle(username: string) {
    setHandleChosen(true);
    write({ username });
  }

  const hasHandle = profile.username.trim().replace(/^@+/, '') !== '';
  const isOpen = ['CHECKING', 'UNKNOWN', 'RATE_LIMITED'].includes(availability);
  const fault = availability === 'TAKEN' ? tAuth('approved.handleTaken') : tAuth('approved.handleUnavailable');
  return (
    <>
      <StepHeading
        eyebrow={t('onboarding.profileBasics')}
        title={t('onboarding.profileTitle')}
        text={t('onboarding.profileBody')}
      />
      <Field label={t('onboarding.displayName')}>
        <TextInput
          size="l"
          value={profile.displayName}
          onChange={rename}
          start={<Icon name="userCircle" size={18} />}
          maxLength={80}
          autoComplete="name"
          placeholder={t('onboarding.displayNamePlaceholder')}
          data-first-focus
        />
      </Field>
      <Field
        label={t('onboarding.username')}
        hint={previewPublicProfileLink(profile.username) ?? someProfile}
        error={hasHandle && !isOpen && availability !== 'AVAILABLE' && fault}
      >
        <TextInput
          size="l"
          value={profile.username}
          onChange={chooseHandle}
          start={<Icon name="at" size={18} />}
          end={
            hasHandle && (
              <span role="status" data-handle-availability={availability}>
                {availability === 'AVAILABLE' && (
                  <Tag tone="success" size="m">
                    <Icon name="checkCircle" size={13} filled />
                    {tAuth('approved.handleAvailable')}
                  </Tag>
                )}
                {isOpen && <small>{tAuth('approved.checking')}</small>}
              </span>
            )
          }
          maxLength={PUBLIC_HANDLE_MAX_LENGTH}
          autoCapitalize="none"
          autoComplete="off"
          spellCheck={false}
          data-public-handle-editor="onboarding"
        />
      </Field>
      {availability === 'TAKEN' && (
        <p className="account-onboarding-names">
          {suggestPublicHandles(profile.displayName)
            .filter(name => name !== profile.username)
            .map(name => (
              <Chip key={name} onClick={() => chooseHandle(name)}>
                @{name}
              </Chip>
            ))}
        </p>
      )}
      <Field
        label={
          <>
            {t('onboarding.statusText')} <small>{t('onboarding.optional')}</small>
          </>
        }
      >
        <TextInput
          size="l"
          value={profile.statusText}
          onChange={statusText => write({ statusText })}
          start={<Icon name="chatCircleDots" size={18} />}
          maxLength={120}
          placeholder={t('onboarding.statusPlaceholder')}
        />
      </Field>
      <p className="account-setup-note">{t('onboarding.avatarNote')}</p>
    </>
  );
}
