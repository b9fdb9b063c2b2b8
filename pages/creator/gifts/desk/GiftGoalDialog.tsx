import { useState } from 'react';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { NumberInput } from '#ui/fields/NumberInput.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import type { GiftGoal } from '../giftRecords.ts';
import { giftService } from '../giftService.ts';
import { receivedGiftsText } from '../receivedGiftsText.ts';

interface GiftGoalDialogProps extends DialogProps {
  sessionId: string;
  /** The new one takes its place, and begins with its words. */
  last: GiftGoal | null;
  onChange(): void;
}

const longestName = 80;
const usualTarget = 1_000;

export function GiftGoalDialog({ sessionId, last, onChange, onClose }: GiftGoalDialogProps) {
  const { t } = receivedGiftsText.useTexts();
  const [name, setName] = useState(last?.name ?? '');
  const [target, setTarget] = useState<number | null>(last?.targetKivo ?? usualTarget);
  return (
    <FormDialog
      size="s"
      title={t(last ? 'goal.change' : 'goal.set')}
      description={t('goal.hint')}
      verb={t('goal.set')}
      isComplete={name.trim() !== '' && target !== null}
      onSubmit={() => giftService.createGiftGoal(sessionId, name, target!)}
      onDone={() => {
        onChange();
        onClose();
      }}
      onClose={onClose}
    >
      <Field label={t('goal.name')}>
        <TextInput value={name} maxLength={longestName} onChange={setName} />
      </Field>
      <Field label={t('goal.amount')}>
        <NumberInput value={target} min={1} onChange={setTarget} />
      </Field>
    </FormDialog>
  );
}
