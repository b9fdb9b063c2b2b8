import { buildPublicUrl } from '#core/identifiers/publicAddress.ts';
import { PUBLIC_HANDLE_MAX_LENGTH } from '#core/identifiers/publicIdentifier.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Chip } from '#ui/choices/Chip.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import type { HandleAvailability } from './publicHandles.ts';
import './PublicHandleField.css';

interface PublicHandleFieldProps {
  id: string;
  value: string;
  availability: HandleAvailability | 'CHECKING';
  /** Offered when somebody else has the name. */
  suggestions: readonly string[];
  hint?: string | undefined;
  onChange(text: string): void;
}

const prefix = buildPublicUrl({ kind: 'profile', handle: '' }).replace('https://', '');

/** Where people type the name under which everybody finds them, and read whether it is free. */
export function PublicHandleField({ id, value, availability, suggestions, hint, onChange }: PublicHandleFieldProps) {
  const { t } = useTranslation('common');
  const faults: Partial<Record<typeof availability, string>> = {
    TAKEN: t('handleUi.taken'),
    RESERVED: t('handleUi.reservedNote'),
    INVALID: t('handleUi.invalidNote'),
    RATE_LIMITED: t('handleUi.rateLimited'),
  };
  const states: typeof faults = { AVAILABLE: t('handleUi.available'), CHECKING: t('handleUi.checking') };
  return (
    <div className="people-handle-field" data-public-handle-editor="field">
      <Field label={t('handleUi.fieldLabel')} hint={hint} error={faults[availability]}>
        <TextInput
          id={id}
          value={value}
          onChange={onChange}
          maxLength={PUBLIC_HANDLE_MAX_LENGTH}
          autoCapitalize="none"
          spellCheck={false}
          start={<small>{prefix}</small>}
          end={<small data-handle-availability={availability}>{states[availability]}</small>}
          data-dialog-initial-focus
        />
      </Field>
      {availability === 'TAKEN' && suggestions.length > 0 && (
        <p>
          {t('handleUi.suggestions')}
          {suggestions.slice(0, 3).map(suggestion => (
            <Chip key={suggestion} onClick={() => onChange(suggestion)}>
              {suggestion}
            </Chip>
          ))}
        </p>
      )}
    </div>
  );
}
