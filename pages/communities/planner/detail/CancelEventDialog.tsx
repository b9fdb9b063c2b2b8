import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { RadioGroup } from '#ui/choices/RadioGroup.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { readRepeat } from '../../events/eventRepeat.ts';
import { eventService } from '../../events/eventService.ts';
import { useAreRepeatsOffered } from '../look/useAreRepeatsOffered.ts';

const shortestReason = 3;
const longestReason = 500;

interface CancelEventDialogProps {
  event: CommunityEvent;
  onCancelled(event: CommunityEvent): void;
  onClose(): void;
}

/** Nobody is left wondering why. */
export function CancelEventDialog({ event, onCancelled, onClose }: CancelEventDialogProps) {
  const { t } = useTranslation('events');
  const { t: tCommunity } = useTranslation('community');
  const areRepeatsOffered = useAreRepeatsOffered();
  const [reason, setReason] = useState('');
  const [extent, setExtent] = useState<'this' | 'following'>('this');
  return (
    <FormDialog
      size="s"
      title={tCommunity('eventAdmin.cancelTitle', { title: event.title })}
      description={tCommunity('eventAdmin.cancelHint')}
      verb={tCommunity('eventAdmin.confirmCancel')}
      cancelVerb={tCommunity('eventAdmin.keep')}
      kind="danger"
      isComplete={reason.trim().length >= shortestReason}
      onClose={onClose}
      onSubmit={async () => {
        const answer = await eventService.cancelEvent(event.id, reason.trim(), extent === 'following');
        if (answer.ok) onCancelled(answer.data);
        return answer;
      }}
    >
      {areRepeatsOffered && readRepeat(event.recurrenceRule) && (
        <RadioGroup
          label={t('field.repeats')}
          value={extent}
          onChange={setExtent}
          options={[
            { value: 'this', label: t('cancel.this'), hint: t('cancel.thisHint') },
            { value: 'following', label: t('cancel.following') },
          ]}
        />
      )}
      <Field label={t('detail.cancelReason')}>
        <TextInput
          value={reason}
          onChange={setReason}
          maxLength={longestReason}
          placeholder={t('detail.cancelPlaceholder')}
        />
      </Field>
    </FormDialog>
  );
}
