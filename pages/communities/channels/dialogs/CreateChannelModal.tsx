import { useId, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { normalizeChannelName } from '../../records/channelRecord.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { isStoredCategory } from '../../rules/channelCategories.ts';
import type { NewChannel } from '../channelActions.ts';
import { type ChannelBasics, ChannelFields, noCategory } from './ChannelFields.tsx';

interface CreateChannelModalProps {
  community: Pick<WorkspaceCommunity, 'name' | 'categories'>;
  defaultCategoryId?: string | undefined;
  onClose(): void;
  /** Answers whether the channel is there. If not, the person has been told why. */
  onSubmit(channel: NewChannel): Promise<boolean>;
}

export function CreateChannelModal({ community, defaultCategoryId, onClose, onSubmit }: CreateChannelModalProps) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const stored = community.categories.filter(isStoredCategory);
  const [basics, setBasics] = useState<ChannelBasics>(() => {
    const category = stored.find(({ id }) => id === defaultCategoryId) ?? stored[0];
    return { name: '', type: 'text', categoryId: category?.id ?? null };
  });
  const form = useId();
  const [isSaving, setSaving] = useState(false);
  const name = normalizeChannelName(basics.name);

  async function create() {
    if (!name || isSaving) return;
    setSaving(true);
    const isCreated = await onSubmit({ ...basics, name });
    setSaving(false);
    if (isCreated) onClose();
  }
  return (
    <Dialog
      open
      kicker={t('channel.create.eyebrow')}
      title={t('channel.create.title')}
      description={t('channel.create.description', { community: community.name })}
      onClose={onClose}
      actions={
        <>
          <Button disabled={isSaving} onClick={onClose}>
            {tCommon('action.cancel')}
          </Button>
          <Button type="submit" form={form} kind="primary" icon="plus" disabled={!name} busy={isSaving}>
            {t(isSaving ? 'channel.creating' : 'channel.create.action')}
          </Button>
        </>
      }
    >
      <form
        id={form}
        className="communities-channel-form"
        onSubmit={event => {
          event.preventDefault();
          void create();
        }}
      >
        <ChannelFields
          value={basics}
          onChange={setBasics}
          categories={
            stored.length
              ? stored.map(category => ({ value: category.id, label: category.name }))
              : [{ value: noCategory, label: t('channel.noCategory') }]
          }
        />
      </form>
    </Dialog>
  );
}
