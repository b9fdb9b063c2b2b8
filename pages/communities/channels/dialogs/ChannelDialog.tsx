import { type ReactNode, useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import type { Option } from '#ui/choices/option.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { normalizeChannelName } from '../../records/channelRecord.ts';
import { type ChannelBasics, ChannelFields } from './ChannelFields.tsx';

interface ChannelDialogProps {
  kicker: string;
  title: string;
  description?: string;
  start: ChannelBasics;
  beginsAtName?: boolean;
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
  listCategories,
  verb,
  onClose,
  onSubmit,
  children,
  ...texts
}: ChannelDialogProps) {
  const [basics, setBasics] = useState(start);
  const name = normalizeChannelName(basics.name);
  return (
    <FormDialog
      {...texts}
      verb={verb.label}
      busyVerb={verb.busyLabel}
      icon={verb.icon}
      isComplete={name !== ''}
      onSubmit={() => onSubmit({ ...basics, name })}
      onClose={onClose}
    >
      <ChannelFields
        value={basics}
        beginsAtName={beginsAtName}
        onChange={setBasics}
        categories={listCategories(basics.categoryId)}
      />
      {children}
    </FormDialog>
  );
}
