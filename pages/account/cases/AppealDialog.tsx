import { useState } from 'react';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { writeUsed } from '#i18n/languages/writeNumber.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { moderationCases } from './moderationCases.ts';

const shortest = 10;
const longest = 500;

interface AppealDialogProps extends DialogProps {
  caseId: string;
  /** What was decided: the list may have moved under the pointer, and nobody can object twice. */
  about: string;
  onSettled(): void;
}

/** Asks why a decision was wrong. Another person than before reads it. */
export function AppealDialog({ caseId, about, onSettled, onClose }: AppealDialogProps) {
  const { t, locale } = useSettingsTranslation();
  const [reason, setReason] = useState('');

  async function submit() {
    const answer = await moderationCases.appeal(caseId, reason.trim());
    onSettled();
    return answer;
  }
  return (
    <FormDialog
      title={t('cases.object')}
      description={about}
      verb={t('cases.send')}
      isComplete={reason.trim().length >= shortest}
      onSubmit={submit}
      onClose={onClose}
    >
      <Field label={t('cases.reason')} hint={writeUsed(reason.length, longest, locale)}>
        <TextArea value={reason} onChange={setReason} rows={4} maxLength={longest} data-dialog-initial-focus />
      </Field>
    </FormDialog>
  );
}
