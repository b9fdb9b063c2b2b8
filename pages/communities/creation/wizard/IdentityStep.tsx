/*
 * Draws the form for a community's name, address, description and logo. It holds no state of its
 * own: the draft comes in as a prop, and each edit leaves through onChange as a whole new draft. A
 * new name goes through withName, which also derives the address until the person has typed one.
 * The logo takes a separate path, because it needs waiting: chooseLogo fits and validates the
 * file, then hands the file or the reason for its refusal to onLogo.
 */
import { useRef } from 'react';
import { writeUsed } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { explainFailure } from '#shell/notices/socialError.ts';
import { Chip } from '#ui/choices/Chip.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { FileInput } from '#ui/fields/FileInput.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { PublicSlugField } from '../../addresses/PublicSlugField.tsx';
import type { SlugState } from '../../addresses/usePublicSlugAvailability.ts';
import { communityBrandingService } from '../../branding/communityBrandingService.ts';
import { fitIcon } from '../../branding/fitIcon.ts';
import { type CommunityDraft, longestCommunityDescription, longestName, withName } from './communityDraft.ts';

/**
 * Each id is a part of three message keys in the community namespace,
 * `wizard.suggestion.<id>.name`, `.label` and `.description`, so a new id needs all three
 * messages.
 */
const communityIdentitySuggestions = ['friends', 'games', 'study', 'makers'] as const;

interface IdentityStepProps {
  draft: CommunityDraft;
  address: SlugState;
  logoUrl: string | undefined;
  /**
   * Text that is ready to be shown. While it is set it stands in place of the logo requirements
   * and is announced as an alert.
   */
  logoFault: string | undefined;
  /**
   * Gets the complete draft, never a patch. It is built from the draft of the last render, so the
   * owner has to pass the new one back before the next edit, or that edit drops this one.
   */
  onChange(draft: CommunityDraft): void;
  /** While a photo is made smaller, people may write on. */
  onLogo(logo: File | undefined, fault?: string): void;
}

/** What the community is called, where it is found, and its face. */
export function IdentityStep({ draft, address, logoUrl, logoFault, onChange, onLogo }: IdentityStepProps) {
  const { t } = useTranslation('community');
  const { t: tCommon, locale } = useTranslation('common');
  const { kind, name, description, logo } = draft;
  const input = useRef<HTMLInputElement>(null);

  async function chooseLogo(chosen: File | undefined) {
    // No file skips both the fitting and the validation and ends in onLogo(undefined), which is
    // how the remove button takes the logo away. A chosen file is fitted first, so that the
    // verdict is about the file that will be kept and not about the one picked.
    const file = chosen && (await fitIcon(chosen));
    const verdict = file && communityBrandingService.validate(file, 'icon');
    // A refused file is not passed on: onLogo gets undefined together with the translated reason.
    // An accepted one comes without a fault.
    if (verdict && !verdict.ok) onLogo(undefined, explainFailure(verdict.error, locale));
    else onLogo(file);
  }
  // The name's counter leaves out spaces at the ends, so " Sky " counts as 3 of 80, while the
  // description's counts each character. A suggestion replaces both name and description, and its
  // chip looks pressed just as long as the name equals the suggested one. Typing in the address
  // field sets isAddressOwn, after which neither a new name nor a suggestion touches the address.
  return (
    <>
      <div className="communities-wizard-logo">
        <PlaceMark community={{ id: 'new', name: name || '#', avatarUrl: logoUrl }} size={64} />
        <div>
          <Button size="s" icon="image" onClick={() => input.current!.click()}>
            {tCommon(logo ? 'communitySettings.replaceIcon' : 'communitySettings.chooseIcon')}
          </Button>
          {logo && (
            <Button size="s" kind="quiet" onClick={() => void chooseLogo(undefined)}>
              {tCommon('action.remove')}
            </Button>
          )}
          <small role={logoFault && 'alert'}>{logoFault ?? t('wizard.logoRequirements')}</small>
        </div>
        <FileInput
          ref={input}
          accept="image/png,image/jpeg,image/webp"
          label={t('wizard.logo')}
          onChoose={([file]) => void chooseLogo(file)}
        />
      </div>
      <Field label={tCommon('address.createName')} required>
        <TextInput
          autoFocus
          data-dialog-initial-focus
          maxLength={longestName}
          end={<small>{writeUsed(name.trim().length, longestName, locale)}</small>}
          placeholder={t('wizard.nameExample')}
          value={name}
          onChange={next => onChange(withName(draft, next))}
        />
      </Field>
      {kind === 'text' && (
        <fieldset className="communities-wizard-ideas" aria-label={t('wizard.suggestionsLabel')}>
          {communityIdentitySuggestions.map(id => (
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
      )}
      <PublicSlugField
        value={draft.address}
        state={address}
        hint={tCommon('address.createHint')}
        onChange={next => onChange({ ...draft, address: next, isAddressOwn: true })}
      />
      <Field
        label={`${tCommon('communitySettings.description')} (${t('wizard.optional')})`}
        hint={writeUsed(description.length, longestCommunityDescription, locale)}
      >
        <TextArea
          rows={2}
          maxLength={longestCommunityDescription}
          placeholder={tCommon('communitySettings.descriptionPlaceholder')}
          value={description}
          onChange={next => onChange({ ...draft, description: next })}
        />
      </Field>
    </>
  );
}
