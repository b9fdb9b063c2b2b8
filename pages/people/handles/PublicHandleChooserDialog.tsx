import { useState } from 'react';
import { suggestPublicHandles } from '#core/identifiers/publicIdentifier.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { PublicHandleField } from './PublicHandleField.tsx';
import type { PublicHandleState, PublicHandles } from './publicHandles.ts';
import { useHandleAvailability } from './useHandleAvailability.ts';

interface PublicHandleChooserDialogProps {
  handles: PublicHandles;
  displayName: string;
  /** What the person is called now, if they have chosen a name before. */
  current?: string | null | undefined;
  onTaken?(own: PublicHandleState): void;
  onClose(): void;
}

/** Chooses the first handle, or another one. */
export function PublicHandleChooserDialog({
  handles,
  displayName,
  current,
  onTaken,
  onClose,
}: PublicHandleChooserDialogProps) {
  const { t } = useTranslation('common');
  const [text, setText] = useState('');
  const { handle, availability, askAgain } = useHandleAvailability(text, handles);

  async function take() {
    const answer = await (current ? handles.change(handle) : handles.claim(handle));
    if (answer.ok) onTaken?.(answer.data);
    // It was free when the person chose it.
    else if (answer.error.code === 'HANDLE_TAKEN') askAgain();
    return answer;
  }
  return (
    <FormDialog
      title={t(current ? 'handleUi.change' : 'handleUi.dialogTitle')}
      description={current ? undefined : t('handleUi.dialogBody')}
      verb={t('handleUi.saveAs', { handle: handle || '…' })}
      cancelVerb={t('handleUi.later')}
      isComplete={availability === 'AVAILABLE'}
      onSubmit={take}
      onClose={onClose}
    >
      <div data-public-handle-dialog="true">
        <PublicHandleField
          id="public-handle-chooser"
          value={text}
          availability={availability}
          suggestions={suggestPublicHandles(displayName)}
          hint={current && handle ? t('handleUi.confirm', { old: current, next: handle }) : t('handleUi.policyNote')}
          onChange={setText}
        />
      </div>
    </FormDialog>
  );
}
