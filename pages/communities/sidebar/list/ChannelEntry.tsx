/*
 * Draws one channel as a row that can be selected, with marks for what is new or special about it,
 * and the people of its voice room below. Most of what it shows comes in as props; whether there
 * is a draft it reads from the draft service itself, so that a draft can redraw one row without
 * its group. The same facts are told twice, as icons and counts for the eye and as one joined
 * description for screen readers, and both have to be kept in step.
 */
import { type MouseEvent, memo, useSyncExternalStore } from 'react';
import { messageDraftService } from '#chat/composer/messageDraftService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { ActiveVoiceRoom } from '#shell/navigation/badgeFacts.ts';
import { Count } from '#ui/controls/Count.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { PathItem } from '#ui/layout/PathItem.tsx';
import { channelIcons } from '../../channels/channelIcons.ts';
import type { WorkspaceChannel } from '../../records/workspaceCommunity.ts';
import { VoicePeople } from './VoicePeople.tsx';

interface ChannelEntryProps {
  communityId: string;
  channel: WorkspaceChannel;
  isActive: boolean;
  isMuted: boolean;
  /** Not everybody in the community finds it. */
  isClosed: boolean;
  /** Missing while nobody is in it. */
  voiceRoom: ActiveVoiceRoom | undefined;
  /** The person is about to select it. */
  onPress(channel: WorkspaceChannel): void;
  onSelect(channel: WorkspaceChannel): void;
  onContextMenu(event: MouseEvent, channel: WorkspaceChannel): void;
}

/** There may be hundreds: one that stays as it is isn't drawn again. */
export const ChannelEntry = memo(function ChannelEntry(props: ChannelEntryProps) {
  const { communityId, channel, isActive, isMuted, isClosed, voiceRoom, onPress, onSelect, onContextMenu } = props;
  const { t } = useTranslation('community');
  const { t: tMessaging } = useTranslation('messaging');
  const { id: channelId, name, type, mentions = 0 } = channel;
  const drafts = useShell().use(messageDraftService);
  // The snapshot is a boolean, and React draws the entry again only when it differs from the last
  // one. Typing on in a draft that already exists changes nothing here.
  const hasDraft = useSyncExternalStore(drafts.subscribe, () => drafts.hasDraft({ communityId, channelId }));
  // Whoever mutes a channel wants to be called by their name only.
  const unread = channel.unread === true && !isMuted;
  // Unread messages come before a draft. In a muted channel unread is false, so there the draft
  // shows even if messages are waiting.
  const showsDraft = hasDraft && !unread;
  // Without a room the count is 0 and the list empty. The two are separate facts: the bare count
  // is shown only where no people are listed, otherwise VoicePeople takes its place.
  const { participantCount = 0, participants = [] } = voiceRoom ?? {};
  // A microphone whose state is missing counts as on, the same reading as in VoicePeople, so the
  // row and the person light up together.
  const isSpeaking = participants.some(person => person.isSpeaking && person.isMicrophoneEnabled !== false);
  const connected = t('channel.connected', { count: participantCount, name });
  // Mentions stand in for the unread mark and stay even when the channel is muted. A muted channel
  // with 2 mentions gives the mentions, then the muted mark. Marks that don't apply are false and
  // dropped; if none is left, the description is undefined and the attribute is missing.
  const marks = [
    mentions > 0 && t('channel.mentions', { count: mentions }),
    unread && !mentions && t('channel.unread'),
    showsDraft && tMessaging('list.draft'),
    isMuted && tMessaging('redesign.muted'),
    isClosed && t('channel.closed'),
    participantCount > 0 && connected,
  ].filter(mark => mark !== false);
  // Pressing is reported for the main button only, so opening the context menu prepares nothing.
  // Selection by keyboard sends a click without a pointer press, so onSelect can't count on
  // onPress having run.
  return (
    <>
      <PathItem
        className={`channel-type-${type}`}
        icon={channelIcons[type]}
        current={isActive}
        unread={unread}
        count={mentions}
        end={
          <>
            {showsDraft && <small>{tMessaging('list.draft')}</small>}
            {isClosed && <Icon name="lock" size="sm" />}
            {isMuted && <Icon name="bellOff" size="sm" />}
            {!participants.length && <Count value={participantCount} calm />}
          </>
        }
        data-speaking={isSpeaking}
        title={name}
        // The name alone is what the entry is called; what is new there comes after it.
        aria-label={name}
        aria-description={marks.join(', ') || undefined}
        onPointerDown={event => event.button === 0 && onPress(channel)}
        onClick={() => onSelect(channel)}
        onContextMenu={event => onContextMenu(event, channel)}
      >
        {name}
      </PathItem>
      {participants.length > 0 && <VoicePeople people={participants} label={connected} />}
    </>
  );
});
