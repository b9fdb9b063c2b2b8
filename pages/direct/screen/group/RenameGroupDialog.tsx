import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { longestGroupName, renameGroup } from '../../groups/changeGroup.ts';

/** Everybody in the group reads the new name. */
export function RenameGroupDialog({ id, name: former, onClose }: DialogProps & { id: string; name: string }) {
  const { t } = useTranslation('messaging');
  const shell = useShell();
  const [name, setName] = useState(former);
  return (
    <FormDialog
      title={t('group.rename')}
      verb={t('action.save')}
      isComplete={name.trim() !== ''}
      onSubmit={() => renameGroup(shell, id, name.trim())}
      onClose={onClose}
    >
      <Field label={t('group.name')} required>
        <TextInput data-dialog-initial-focus maxLength={longestGroupName} value={name} onChange={setName} />
      </Field>
    </FormDialog>
  );
}
