import type { ReactNode } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { ChannelType } from '../../records/channelRecord.ts';
import type { WorkspaceCommunity } from '../../records/workspaceCommunity.ts';
import { isStoredCategory } from '../../rules/channelCategories.ts';
import type { ChannelCreateValues } from '../channelActions.ts';
import { ChannelDialog } from './ChannelDialog.tsx';
import { noCategory } from './ChannelFields.tsx';

interface CreateChannelModalProps {
  community: Pick<WorkspaceCommunity, 'name' | 'categories'>;
  defaultCategoryId?: string | undefined;
  defaultType?: ChannelType | undefined;
  onClose(): void;
  onSubmit(channel: ChannelCreateValues): Promise<ServiceResult>;
  /** What else can be made here. */
  children?: ReactNode;
}

export function CreateChannelModal({
  community,
  defaultCategoryId,
  defaultType = 'text',
  onClose,
  onSubmit,
  children,
}: CreateChannelModalProps) {
  const { t } = useTranslation('community');
  const stored = community.categories.filter(isStoredCategory);
  const wanted = stored.find(({ id }) => id === defaultCategoryId);
  const withRooms = stored.find(({ channels }) => channels.some(({ type }) => type === 'voice'));
  const categoryFor = (type: ChannelType) =>
    (wanted ?? (type === 'voice' ? withRooms : undefined) ?? stored[0])?.id ?? null;
  return (
    <ChannelDialog
      isNew
      kicker={t('channel.create.eyebrow')}
      title={t('channel.create.title')}
      description={t('channel.create.description', { community: community.name })}
      start={{ name: '', type: defaultType, categoryId: categoryFor(defaultType) }}
      categoryFor={categoryFor}
      listCategories={() =>
        stored.length
          ? stored.map(({ id, name }) => ({ value: id, label: name }))
          : [{ value: noCategory, label: t('channel.noCategory') }]
      }
      verb={{ label: t('channel.create.action'), busyLabel: t('channel.creating'), icon: 'plus' }}
      onClose={onClose}
      onSubmit={onSubmit}
    >
      {children}
    </ChannelDialog>
  );
}
