import { type ReactNode, useId, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { Option } from '#ui/choices/option.ts';
import { Button } from '#ui/controls/Button.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { normalizeChannelName } from '../../records/channelRecord.ts';
import { type ChannelBasics, ChannelFields } from './ChannelFields.tsx';

interface ChannelDialogProps {
  kicker: string;
  title: string;
  description?: string;
  start: ChannelBasics;
  /** What can be chosen while this category is. */
  listCategories(chosenId: string | null): readonly Option<string>[];
  verb: { label: string; busyLabel: string; icon?: IconName };
  onClose(): void;
  /** Gets the name as it will be stored. Answers whether it is done; if not, the person has been told why. */
  onSubmit(basics: ChannelBasics): Promise<boolean>;
  /** Further fields. */
  children?: ReactNode;
}

/** Asks what a channel is like, and stays until that is stored. */
export function ChannelDialog({
  start,
  listCategories,
  verb,
  onClose,
  onSubmit,
  children,
  ...texts
}: ChannelDialogProps) {
  const { t } = useTranslation('common');
  const [basics, setBasics] = useState(start);
  const [isSaving, setSaving] = useState(false);
  const form = useId();
  const name = normalizeChannelName(basics.name);

  async function save() {
    if (!name || isSaving) return;
    setSaving(true);
    const isSaved = await onSubmit({ ...basics, name });
    setSaving(false);
    if (isSaved) onClose();
  }
  return (
    <Dialog
      open
      {...texts}
      onClose={onClose}
      actions={
        <>
          <Button disabled={isSaving} onClick={onClose}>
            {t('action.cancel')}
          </Button>
          <Button type="submit" form={form} kind="primary" icon={verb.icon} disabled={!name} busy={isSaving}>
            {isSaving ? verb.busyLabel : verb.label}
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
        <ChannelFields value={basics} onChange={setBasics} categories={listCategories(basics.categoryId)} />
        {children}
      </form>
    </Dialog>
  );
}
