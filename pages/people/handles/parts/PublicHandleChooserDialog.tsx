import { useState } from 'react';
import { buildPublicUrl } from '#core/identifiers/publicAddress.ts';
import { PUBLIC_HANDLE_MAX_LENGTH, suggestPublicHandles } from '#core/identifiers/publicIdentifier.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { Person } from '#shell/frame/person.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Chip } from '#ui/choices/Chip.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import type { PublicHandles } from '../publicHandles.ts';
import { useHandleAvailability } from './useHandleAvailability.ts';
import './PublicHandleChooserDialog.css';

interface PublicHandleChooserDialogProps {
  handles: PublicHandles;
  person: Person;
  onClose(): void;
}

const prefix = buildPublicUrl({ kind: 'profile', handle: '' }).replace('https://', '');

export function PublicHandleChooserDialog({ handles, person, onClose }: PublicHandleChooserDialogProps) {
  const { t } = useTranslation('common');
  const [text, setText] = useState('');
  const { handle, availability } = useHandleAvailability(text, handles);

  const faults: Partial<Record<typeof availability, string>> = {
    TAKEN: t('handleUi.taken'),
    RESERVED: t('handleUi.reservedNote'),
    INVALID: t('handleUi.invalidNote'),
    RATE_LIMITED: t('handleUi.rateLimited'),
  };
  const states: typeof faults = { AVAILABLE: t('handleUi.available'), CHECKING: t('handleUi.checking') };
  return (
    <FormDialog
      className="people-handle-chooser"
      title={t('handleUi.dialogTitle')}
      description={t('handleUi.dialogBody')}
      verb={t('handleUi.saveAs', { handle: handle || '…' })}
      cancelVerb={t('handleUi.later')}
      isComplete={availability === 'AVAILABLE'}
      onSubmit={() => handles.claim(handle)}
      onClose={onClose}
    >
      <div data-public-handle-dialog="true">
        <Field label={t('handleUi.fieldLabel')} hint={t('handleUi.policyNote')} error={faults[availability]}>
          <TextInput
            id="public-handle-chooser"
            value={text}
            onChange={setText}
            maxLength={PUBLIC_HANDLE_MAX_LENGTH}
            autoCapitalize="none"
            spellCheck={false}
            start={<small>{prefix}</small>}
            end={<small data-handle-availability={availability}>{states[availability]}</small>}
            data-dialog-initial-focus
          />
        </Field>
      </div>
      {availability === 'TAKEN' && (
        <p>
          {t('handleUi.suggestions')}
          {suggestPublicHandles(person.displayName)
            .slice(0, 3)
            .map(suggestion => (
              <Chip key={suggestion} onClick={() => setText(suggestion)}>
                {suggestion}
              </Chip>
            ))}
        </p>
      )}
    </FormDialog>
  );
}
