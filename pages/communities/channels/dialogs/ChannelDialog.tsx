import { type ReactNode, useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import type { Option } from '#ui/choices/option.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { type ChannelType, normalizeChannelName } from '../../records/channelRecord.ts';
import { type ChannelBasics, ChannelFields } from './ChannelFields.tsx';

interface ChannelDialogProps {
  kicker: string;
  title: string;
  description?: string;
  start: ChannelBasics;
  beginsAtName?: boolean;
  isNew?: boolean;
  /** Where such a channel belongs, as long as the person chooses no other place. */
  categoryFor?: (type: ChannelType) => string | null;
  /** What can be chosen while this category is. */
  listCategories(chosenId: string | null): readonly Option<string>[];
  verb: { label: string; busyLabel: string; icon?: IconName };
  onClose(): void;
  /** Gets the name as it will be stored. */
  onSubmit(basics: ChannelBasics): Promise<ServiceResult>;
  /** Further fields. */
  children?: ReactNode;
}

/** Asks what a channel is like, and stays until that is stored. */
export function ChannelDialog({
  start,
  beginsAtName = true,
  isNew = false,
  categoryFor,
  listCategories,
  verb,
  onClose,
  onSubmit,
  children,
  ...texts
}: ChannelDialogProps) {
  const [basics, setBasics] = useState(start);
  const [isPlaced, setPlaced] = useState(false);
  const name = normalizeChannelName(basics.name);

  function change(next: ChannelBasics) {
    if (next.categoryId !== basics.categoryId) setPlaced(true);
    const follows = categoryFor && !isPlaced && next.type !== basics.type;
    setBasics(follows ? { ...next, categoryId: categoryFor(next.type) } : next);
  }
  return (
    <FormDialog
      {...texts}
      verb={verb.label}
      busyVerb={verb.busyLabel}
      icon={verb.icon}
      isComplete={name !== ''}
      isLeavable
      onSubmit={() => onSubmit({ ...basics, name })}
      onClose={onClose}
    >
      <ChannelFields
        value={basics}
        beginsAtName={beginsAtName}
        isNew={isNew}
        onChange={change}
        categories={listCategories(basics.categoryId)}
      />
      {children}
    </FormDialog>
  );
}
