import { type MouseEvent, memo } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Count } from '#ui/controls/Count.tsx';
import { PathItem } from '#ui/layout/PathItem.tsx';
import { channelIcons } from '../../channels/channelIcons.ts';
import type { WorkspaceChannel } from '../../records/workspaceCommunity.ts';

interface ChannelEntryProps {
  channel: WorkspaceChannel;
  isActive: boolean;
  hasDraft: boolean;
  /** How many people are in the voice room. */
  peopleInVoice: number;
  onSelect(channel: WorkspaceChannel): void;
  onContextMenu(event: MouseEvent, channel: WorkspaceChannel): void;
}

/** There may be hundreds: one that stays as it is isn't drawn again. */
export const ChannelEntry = memo(function ChannelEntry(props: ChannelEntryProps) {
  const { channel, isActive, hasDraft, peopleInVoice, onSelect, onContextMenu } = props;
  const { t } = useTranslation('community');
  const { t: tMessaging } = useTranslation('messaging');
  const { name, type, unread = false, mentions = 0 } = channel;
  const showsDraft = hasDraft && !unread && !mentions;
  const marks = [
    mentions > 0 && t('channel.mentions', { count: mentions }),
    unread && !mentions && t('channel.unread'),
    showsDraft && tMessaging('list.draft'),
    peopleInVoice > 0 && t('channel.connected', { count: peopleInVoice, name }),
  ].filter(mark => mark !== false);
  return (
    <PathItem
      className={`channel-type-${type}`}
      icon={channelIcons[type]}
      current={isActive}
      unread={unread}
      count={mentions}
      end={
        <>
          {showsDraft && <small>{tMessaging('list.draft')}</small>}
          <Count value={peopleInVoice} calm />
        </>
      }
      title={name}
      // The name alone is what the entry is called; what is new there comes after it.
      aria-label={name}
      aria-description={marks.join(', ') || undefined}
      onClick={() => onSelect(channel)}
      onContextMenu={event => onContextMenu(event, channel)}
    >
      {name}
    </PathItem>
  );
});
