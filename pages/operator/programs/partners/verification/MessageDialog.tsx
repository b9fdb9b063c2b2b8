import { useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { PasswordInput } from '#ui/fields/PasswordInput.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { checkMessage, type KeptMessage, type SeenMessage } from '../../programVerifications.ts';
import { EffectNote } from '../EffectNote.tsx';

interface MessageDialogProps {
  description: string;
  topic: string;
  message: KeptMessage;
  onChange: (message: KeptMessage) => void;
  onSend: (seen: SeenMessage) => Promise<ServiceResult | undefined>;
  onDone: () => void;
  onClose: () => void;
}

/** Nothing is filled in: what counts is what stands in the message. All but its code stays written when this is closed. */
export function MessageDialog({ message, onChange, onSend, ...dialog }: MessageDialogProps) {
  const { t } = useTranslation('programs');
  const [observedNonce, setObservedNonce] = useState('');
  const seen = { ...message, observedNonce };
  const { isComplete, isWrongNonce, isWrongReference } = checkMessage(seen);
  const input = (name: keyof SeenMessage) => ({
    autoComplete: 'off',
    spellCheck: false,
    dir: 'ltr',
    value: seen[name],
    onChange: (text: string) =>
      name === 'observedNonce' ? setObservedNonce(text) : onChange({ ...message, [name]: text }),
  });
  return (
    <FormDialog
      {...dialog}
      title={t('social.verify')}
      verb={t('writer.record')}
      isComplete={isComplete}
      onSubmit={async () => {
        const answer = await onSend(seen);
        // The attempt is recorded: the next one needs the code of another look at the message.
        if (answer && !answer.ok) setObservedNonce('');
        return answer;
      }}
    >
      <Field label={t('social.account')} required>
        <TextInput {...input('observedAccount')} />
      </Field>
      <Field label={t('social.recipient')} required>
        <TextInput {...input('observedRecipient')} />
      </Field>
      <Field label={t('social.secret')} required error={isWrongNonce && t('social.secretForm')}>
        <PasswordInput {...input('observedNonce')} showLabel={t('social.show')} hideLabel={t('social.hide')} />
      </Field>
      <Field label={t('social.reference')} required hint={t('social.referenceForm')} invalid={isWrongReference}>
        <TextInput {...input('evidenceReference')} />
      </Field>
      <EffectNote />
    </FormDialog>
  );
}
