import type { ReactNode } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { dragOf, useDrop } from '#ui/layout/dragging.ts';
import { channelIcons } from '../../channels/channelIcons.ts';
import type { WorkspaceChannel } from '../../records/workspaceCommunity.ts';
import type { Direction } from '../../rules/channelCategories.ts';
import { PlaceButtons } from '../PlaceButtons.tsx';

interface StructureChannelRowProps {
  channel: WorkspaceChannel;
  place: number;
  count: number;
  isLastChannel: boolean;
  /** Not everybody in the community finds it. */
  isClosed: boolean;
  isOpen: boolean;
  onEdit(): void;
  /* What the person may not do here is missing. */
  onMove: ((direction: Direction) => void) | undefined;
  /** Another channel was dropped before or after this one. Those without a category have no order. */
  onDrop: ((channelId: string, side: 'before' | 'after') => void) | undefined;
  onToggleOverrides: (() => void) | undefined;
  onDelete: (() => void) | undefined;
  /** Who may do what in the channel; shown while it is open. */
  children: ReactNode;
}

const CHANNEL_TYPE_LABEL_KEYS = {
  text: 'channel.typeText',
  voice: 'channel.typeVoice',
  forum: 'channel.typeForum',
  announcement: 'channel.typeAnnouncement',
} as const;

export function StructureChannelRow(props: StructureChannelRowProps) {
  const {
    channel,
    place,
    count,
    isLastChannel,
    isClosed,
    isOpen,
    onEdit,
    onMove,
    onDrop,
    onToggleOverrides,
    onDelete,
  } = props;
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const { id, name, type } = channel;
  const drop = useDrop({ channel: (channelId, side) => onDrop?.(channelId, side) });
  return (
    <li aria-label={name} data-arrow-stop>
      <div className="communities-structure-row" {...dragOf('channel', id)} {...(onDrop && drop)}>
        <Icon name={channelIcons[type]} size={17} />
        <b>{name}</b>
        <small>{t(CHANNEL_TYPE_LABEL_KEYS[type])}</small>
        {isClosed && <Icon name="lock" size={14} title={t('channel.closed')} />}
        <div className="communities-structure-tools">
          {onToggleOverrides && (
            <Button kind="quiet" size="s" icon="shield" aria-expanded={isOpen} onClick={onToggleOverrides}>
              {t('privateInvite.access')}
            </Button>
          )}
          {onMove && <PlaceButtons name={name} place={place} count={count} onMove={onMove} />}
          {onDelete && (
            <IconButton
              icon="trash"
              size="s"
              label={tCommon('context.deleteChannel')}
              data-tooltip={
                isLastChannel
                  ? t('refusal.LAST_CHANNEL_REQUIRED')
                  : `${tCommon('context.deleteChannel')}. ${tCommon('confirmation.cannotBeUndone')}`
              }
              aria-disabled={isLastChannel}
              onClick={() => isLastChannel || onDelete()}
            />
          )}
          <IconButton icon="edit" size="s" data-rests label={tCommon('action.edit')} onClick={onEdit} />
        </div>
      </div>
      {isOpen && props.children}
    </li>
  );
}
