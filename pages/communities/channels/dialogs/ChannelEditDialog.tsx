import { useId, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { normalizeChannelName } from '../../records/channelRecord.ts';
import type { WorkspaceCategory, WorkspaceChannel } from '../../records/workspaceCommunity.ts';
import { isStoredCategory } from '../../rules/channelCategories.ts';
import type { ChannelChanges } from '../channelActions.ts';
import { type ChannelBasics, ChannelFields, noCategory } from './ChannelFields.tsx';

interface ChannelEditDialogProps {
  channel: WorkspaceChannel;
  categories: readonly WorkspaceCategory[];
  onClose(): void;
  /** Answers whether the changes are stored. If not, the person has been told why. */
  onSubmit(changes: ChannelChanges): Promise<boolean>;
}

export function ChannelEditDialog({ channel, categories, onClose, onSubmit }: ChannelEditDialogProps) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const { isPrivate, publicReadEnabled } = channel;
  const [basics, setBasics] = useState<ChannelBasics>({
    name: channel.name,
    type: channel.type,
    categoryId: channel.categoryId ?? null,
  });
  const [topic, setTopic] = useState(channel.topic ?? '');
  const form = useId();
  const [isSaving, setSaving] = useState(false);
  const name = normalizeChannelName(basics.name);
  const stored = categories.filter(isStoredCategory);
  const isHidden = basics.categoryId !== null && !stored.some(({ id }) => id === basics.categoryId);

  async function save() {
    if (!name || isSaving) return;
    setSaving(true);
    const isSaved = await onSubmit({ ...basics, name, topic: topic.trim() || null, isPrivate, publicReadEnabled });
    setSaving(false);
    if (isSaved) onClose();
  }
  return (
    <Dialog
      open
      kicker={t('channel.edit.eyebrow')}
      title={t('channel.edit.title', { name: channel.name })}
      onClose={onClose}
      actions={
        <>
          <Button onClick={onClose}>{tCommon('action.cancel')}</Button>
          <Button type="submit" form={form} kind="primary" disabled={!name} busy={isSaving}>
            {t(isSaving ? 'admin.saving' : 'admin.saveChanges')}
          </Button>
        </>
      }
    >
      <form
        id={form}
        className="communities-channel-form"
        onSubmit={event => {
          event.preventDefault();
          void save();
        }}
      >
        <ChannelFields
          value={basics}
          onChange={setBasics}
          categories={[
            { value: noCategory, label: t('channel.noCategory') },
            // One that this person can't see: it stays until they choose another.
            ...(isHidden ? [{ value: basics.categoryId ?? '', label: t('channel.hiddenCategory') }] : []),
            ...stored.map(category => ({ value: category.id, label: category.name })),
          ]}
        />
        <Field label={t('channel.topic')}>
          <TextArea rows={3} maxLength={300} value={topic} onChange={setTopic} />
        </Field>
      </form>
    </Dialog>
  );
}
