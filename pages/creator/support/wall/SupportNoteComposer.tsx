import { useState } from 'react';
import { PersonalDataNotice } from '#account/legal/PersonalDataNotice.tsx';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { countWords, longestNote, mostWords, tidyNote } from '../noteRules.ts';
import { supportHubText } from '../supportHubText.ts';
import { supportNotesService } from '../supportNotesService.ts';

interface SupportNoteComposerProps extends DialogProps {
  /** Of the note that the person has. */
  body: string | undefined;
  onSaved(): void;
}

/** More can be typed than fits, so that nobody loses the end of a text that they paste. */
const mostTyped = 200;
/** Before that nobody has to count. */
const countedFrom = 120;

/** Writes the person's note, or puts it in other words. */
export function SupportNoteComposer({ body = '', onSaved, onClose }: SupportNoteComposerProps) {
  const { t } = supportHubText.useTexts();
  const [written, setWritten] = useState(body);
  const words = countWords(written);
  const characters = tidyNote(written).length;
  const isTooLong = words > mostWords || characters > longestNote;
  const counted = [
    t('write.words', { count: words, most: mostWords }),
    ...(characters >= countedFrom ? [t('write.characters', { count: characters, most: longestNote })] : []),
  ].join(' · ');
  return (
    <FormDialog
      title={t(body ? 'edit' : 'write')}
      description={t('write.hint')}
      verb={t(body ? 'save' : 'sign')}
      topic="supportNote"
      isComplete={characters > 0 && !isTooLong}
      onSubmit={() => supportNotesService.upsertNote(written)}
      onDone={() => {
        onSaved();
        onClose();
      }}
      onClose={onClose}
    >
      <Field label={t(body ? 'write.editLabel' : 'write.label')} hint={counted} error={isTooLong && counted}>
        <TextArea
          rows={3}
          maxLength={mostTyped}
          placeholder={t('write.placeholder')}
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
