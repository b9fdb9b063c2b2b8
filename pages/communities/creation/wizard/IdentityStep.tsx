import { useRef } from 'react';
import { buildPublicUrl } from '#core/identifiers/publicAddress.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { explainFailure } from '#shell/notices/socialError.ts';
import { Chip } from '#ui/choices/Chip.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { communityBrandingService } from '../../branding/communityBrandingService.ts';
import { type CommunityDraft, longestDescription, longestName, withName } from './communityDraft.ts';
import type { AddressState } from './useAddressState.ts';

const suggestions = ['friends', 'games', 'study', 'makers'] as const;
const addressPrefix = buildPublicUrl({ kind: 'community', communitySlug: '' }).replace('https://', '');

interface IdentityStepProps {
  draft: CommunityDraft;
  address: AddressState;
  logoUrl: string | undefined;
  logoFault: string | undefined;
  onChange(draft: CommunityDraft): void;
  onLogoFault(fault: string | undefined): void;
}

/** What the community is called, where it is found, and its face. */
export function IdentityStep({ draft, address, logoUrl, logoFault, onChange, onLogoFault }: IdentityStepProps) {
  const { t } = useTranslation('community');
  const { t: tCommon, locale } = useTranslation('common');
  const { name, description, logo } = draft;
  const input = useRef<HTMLInputElement>(null);

  function chooseLogo(file: File | undefined) {
    const verdict = file && communityBrandingService.validate(file, 'icon');
    const isRefused = verdict && !verdict.ok;
    onLogoFault(isRefused ? explainFailure(verdict.error, locale) : undefined);
    onChange({ ...draft, logo: isRefused ? undefined : file });
    // Otherwise the same file couldn't be chosen again.
    input.current!.value = '';
  }
  const addressNotes = {
    AVAILABLE: tCommon('address.available'),
    CHECKING: tCommon('address.checking'),
    RATE_LIMITED: tCommon('address.checking'),
  };
  const addressFaults = {
    TAKEN: tCommon('address.taken'),
    RESERVED: tCommon('address.reserved'),
    INVALID: tCommon('address.invalid'),
    UNKNOWN: tCommon('socialError.temporary'),
  };
  const hasAddress = draft.address.trim() !== '';
  return (
    <>
      <div className="communities-wizard-logo">
        <PlaceMark community={{ id: 'new', name: name || '#', avatarUrl: logoUrl }} size={64} />
        <div>
          <Button size="s" icon="image" onClick={() => input.current!.click()}>
            {tCommon(logo ? 'communitySettings.replaceIcon' : 'communitySettings.chooseIcon')}
          </Button>
          {logo && (
            <Button size="s" kind="quiet" onClick={() => chooseLogo(undefined)}>
              {tCommon('action.remove')}
            </Button>
          )}
          <small role={logoFault && 'alert'}>{logoFault ?? t('wizard.logoRequirements')}</small>
        </div>
        <input
          ref={input}
          type="file"
          hidden
          accept="image/png,image/jpeg,image/webp"
          aria-label={t('wizard.logo')}
          onChange={event => chooseLogo(event.target.files?.[0])}
        />
      </div>
      <Field label={tCommon('address.createName')} required>
        <TextInput
          autoFocus
          maxLength={longestName}
          placeholder={t('wizard.nameExample')}
          value={name}
          onChange={next => onChange(withName(draft, next))}
        />
      </Field>
      <fieldset className="communities-wizard-ideas" aria-label={t('wizard.suggestionsLabel')}>
        {suggestions.map(id => (
          <Chip
            key={id}
            pressed={name === t(`wizard.suggestion.${id}.name`)}
            onClick={() =>
              onChange({
                ...withName(draft, t(`wizard.suggestion.${id}.name`)),
                description: t(`wizard.suggestion.${id}.description`),
              })
            }
          >
            {t(`wizard.suggestion.${id}.label`)}
          </Chip>
        ))}
      </fieldset>
      <Field
        label={tCommon('address.createLabel')}
        error={hasAddress && address in addressFaults && addressFaults[address as keyof typeof addressFaults]}
        hint={
          hasAddress && address in addressNotes
            ? addressNotes[address as keyof typeof addressNotes]
            : tCommon('address.createHint')
        }
      >
        <TextInput
          spellCheck={false}
          start={<span className="communities-wizard-prefix">{addressPrefix}</span>}
          value={draft.address}
          onChange={next => onChange({ ...draft, address: next, isAddressOwn: true })}
        />
      </Field>
      <Field label={`${tCommon('communitySettings.description')} (${t('wizard.optional')})`}>
        <TextArea
          rows={2}
          maxLength={longestDescription}
          placeholder={tCommon('communitySettings.descriptionPlaceholder')}
          value={description}
          onChange={next => onChange({ ...draft, description: next })}
        />
      </Field>
    </>
  );
}
