import { useState } from 'react';
import { PersonalDataNotice } from '#account/legal/PersonalDataNotice.tsx';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { countWords, longestNote, mostWords, tidyNote } from '../noteRules.ts';
import { supportHubText } from '../supportHubText.ts';
import { supportNotesService } from '../supportNotesService.ts';

interface SupportNoteDialogProps extends DialogProps {
  /** Of the note that the person has. */
  body: string | undefined;
  onSaved(): void;
}

/** Writes the person's note, or puts it in other words. */
export function SupportNoteDialog({ body = '', onSaved, onClose }: SupportNoteDialogProps) {
  const { t } = supportHubText.useTexts();
  const [written, setWritten] = useState(body);
  return (
    <FormDialog
      title={t(body ? 'edit' : 'write')}
      description={t('write.hint')}
      verb={t(body ? 'save' : 'sign')}
      isComplete={tidyNote(written) !== ''}
      onSubmit={() => supportNotesService.saveNote(written)}
      onDone={() => {
        onSaved();
        onClose();
      }}
      onClose={onClose}
    >
      <Field label={t('write.label')} hint={t('write.words', { count: countWords(written), most: mostWords })}>
        <TextArea
          rows={3}
          maxLength={longestNote}
          value={written}
          onChange={setWritten}
          onKeyDown={event => {
            if (event.key !== 'Enter' || !(event.ctrlKey || event.metaKey)) return;
            event.preventDefault();
            event.currentTarget.form?.requestSubmit();
          }}
        />
      </Field>
      <PersonalDataNotice context="community-note" />
    </FormDialog>
  );
}
