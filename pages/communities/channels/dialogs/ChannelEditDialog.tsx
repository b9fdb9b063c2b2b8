import { useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import type { WorkspaceCategory, WorkspaceChannel } from '../../records/workspaceCommunity.ts';
import { isStoredCategory } from '../../rules/channelCategories.ts';
import type { ChannelEditValues } from '../channelActions.ts';
import type { EditedChannel } from '../channelDialogs.ts';
import { ChannelDialog } from './ChannelDialog.tsx';
import { noCategory } from './ChannelFields.tsx';

interface ChannelEditDialogProps extends Pick<EditedChannel, 'beginsAt'> {
  channel: WorkspaceChannel;
  categories: readonly WorkspaceCategory[];
  onClose(): void;
  /** Gets what the person has changed. */
  onSubmit(changes: ChannelEditValues): Promise<ServiceResult>;
}

export function ChannelEditDialog({ channel, categories, beginsAt, onClose, onSubmit }: ChannelEditDialogProps) {
  const { t } = useTranslation('community');
  const { name, type, categoryId = null, topic: storedTopic } = channel;
  const known = new Map<string, unknown>(Object.entries({ name, type, categoryId, topic: storedTopic || null }));
  const [topic, setTopic] = useState(storedTopic ?? '');
  const stored = categories.filter(isStoredCategory).map(category => ({ value: category.id, label: category.name }));

  /** One that this person can't see stays until they choose another. */
  const listHidden = (chosenId: string | null) =>
    chosenId !== null && !stored.some(({ value }) => value === chosenId)
      ? [{ value: chosenId, label: t('channel.hiddenCategory') }]
      : [];
  return (
    <ChannelDialog
      kicker={t('channel.edit.eyebrow')}
      title={t('channel.edit.title', { name })}
      start={{ name, type, categoryId }}
      beginsAtName={beginsAt !== 'topic'}
      listCategories={chosenId => [
        { value: noCategory, label: t('channel.noCategory') },
        ...listHidden(chosenId),
        ...stored,
      ]}
      verb={{ label: t('admin.saveChanges'), busyLabel: t('admin.saving') }}
      onClose={onClose}
      onSubmit={basics => {
        const chosen = Object.entries({ ...basics, topic: topic.trim() || null });
        return onSubmit(Object.fromEntries(chosen.filter(([field, value]) => value !== known.get(field))));
      }}
    >
      <Field label={t('channel.topic')}>
        <TextArea
          data-dialog-initial-focus={beginsAt === 'topic' || undefined}
          rows={3}
          maxLength={300}
          value={topic}
          onChange={setTopic}
        />
      </Field>
    </ChannelDialog>
  );
}
