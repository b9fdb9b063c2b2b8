import { buildPublicUrl } from '#core/identifiers/publicAddress.ts';
import { PUBLIC_SLUG_MAX_LENGTH } from '#core/identifiers/publicIdentifier.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import type { SlugState } from './usePublicSlugAvailability.ts';
import './PublicSlugField.css';

interface PublicSlugFieldProps {
  value: string;
  state: SlugState;
  /** What people read until there is something to say of the address. */
  hint?: string | undefined;
  /** The address of the community whose event it is, if it is one. */
  communitySlug?: string | undefined;
  onChange(text: string): void;
}

/** Where the public address of a community or an event is typed, with whether it is free. */
export function PublicSlugField({ value, state, hint, communitySlug, onChange }: PublicSlugFieldProps) {
  const { t } = useTranslation('common');
  const start = buildPublicUrl({ kind: 'community', communitySlug: communitySlug ?? '' }).replace('https://', '');
  const notes: Partial<Record<SlugState, string>> = {
    AVAILABLE: t('address.available'),
    CHECKING: t('address.checking'),
    RATE_LIMITED: t('address.checking'),
  };
  const faults: Partial<Record<SlugState, string>> = {
    TAKEN: t('address.taken'),
    RESERVED: t('address.reserved'),
    INVALID: t('address.invalid'),
    UNKNOWN: t('socialError.temporary'),
  };
  const isTyped = value.trim() !== '';
  return (
    <div className="communities-slug-field" data-public-slug-field data-slug-availability={state}>
      <Field
        label={t(communitySlug ? 'address.eventLabel' : 'address.createLabel')}
        error={isTyped && faults[state]}
        hint={(isTyped && notes[state]) || hint}
      >
        <TextInput
          autoCapitalize="none"
          spellCheck={false}
          maxLength={PUBLIC_SLUG_MAX_LENGTH}
          data-public-slug-editor="field"
          start={<span>{communitySlug ? `${start}/` : start}</span>}
          value={value}
          onChange={onChange}
        />
      </Field>
    </div>
  );
}
